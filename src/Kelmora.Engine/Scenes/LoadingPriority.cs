namespace Kelmora.Engine;

/// <summary>
/// How much time of each frame the building of scenes may take, as a share of <see cref="Scenes.SliceMilliseconds"/>.
/// </summary>
public enum LoadingPriority
{
    /// <summary>A quarter of the time slice.</summary>
    Low,

    /// <summary>Half of the time slice.</summary>
    BelowNormal,

    /// <summary>Three times the time slice.</summary>
    Normal,

    /// <summary>Four times the time slice, for loading screens.</summary>
    High,
}
