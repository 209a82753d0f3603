namespace Kelmora.ScriptingV2;

/// <summary>A condition that also tells how close it is to being true.</summary>
public struct PartialBool
{
    public byte Value;

    public readonly bool IsTrue => Value == byte.MaxValue;

    public readonly float Progress => Value / (float)byte.MaxValue;

    public override readonly string ToString() => nameof(PartialBool);

    public static implicit operator bool(PartialBool value) => value.IsTrue;
}
