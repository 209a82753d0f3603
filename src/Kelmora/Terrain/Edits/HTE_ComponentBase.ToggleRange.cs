namespace Kelmora.Terrain;

public partial class HTE_ComponentBase
{
    /// <summary>A number that can be switched off and remembers its amount meanwhile: -1.5 is 0.5, off.</summary>
    public readonly record struct ToggleRange(float Value)
    {
        public static readonly ToggleRange Off = new(-1);

        public bool Enabled => Value >= 0;

        public float Amount => Enabled ? Value : -1 - Value;

        public static implicit operator ToggleRange(float? value) => new(value ?? -1);

        public override int GetHashCode() => Value.GetHashCode();
    }
}
