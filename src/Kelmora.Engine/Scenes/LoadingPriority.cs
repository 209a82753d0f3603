namespace Kelmora.Engine;

/// <summary>How much of a frame the building of scenes may take, against everything else.</summary>
public enum LoadingPriority
{
    /// <summary>A quarter of the time slice.</summary>
    Low,

    /// <summary>Half of it.</summary>
    BelowNormal,

    /// <summary>All of it.</summary>
    Normal,

    /// <summary>Four times as much: the player waits for nothing else.</summary>
    High,
}
