namespace Kelmora.Bases;

/// <summary>Is powered or not, and ours or not.</summary>
public interface IEntityStructureState
{
    bool IsPowered { get; }
    bool IsHostile { get; }

    /// <summary>Told of the structure when either has changed.</summary>
    event Action<IEntityStructureState>? OnStateChanged;
}
