namespace Kelmora.Bases;

/// <summary>Can sit in a slot.</summary>
public interface IEntitySlottable
{
    EntitySlottable Slottable { get; }
}
