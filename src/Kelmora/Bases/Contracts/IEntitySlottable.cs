namespace Kelmora.Bases;

/// <summary>An entity that can sit in a slot.</summary>
public interface IEntitySlottable
{
    EntitySlottable Slottable { get; }
}
