namespace Kelmora.Bases;

/// <summary>A structure that has power or not, and is hostile or not.</summary>
public interface IEntityStructureState
{
    bool IsPowered { get; }
    bool IsHostile { get; }

    /// <summary>Raised with the structure when its power or its hostility has changed.</summary>
    event Action<IEntityStructureState>? OnStateChanged;
}
