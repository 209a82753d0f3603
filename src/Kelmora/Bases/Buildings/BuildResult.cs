/*
 * Carries either a building or the reason why there is none, with a ready-made value for each kind
 * of failure.
 */
namespace Kelmora.Bases;

/// <summary>The result of an attempt to build.</summary>
public readonly record struct BuildResult(BuildResult.Reasons Reason, EBuilding? Instance)
{
    public enum Reasons
    {
        None = 0,
        Cost = 1,
        Invalid = 2,
    }

    public BuildResult(Reasons reason) : this(reason, null) { }
    public BuildResult(EBuilding instance) : this(Reasons.None, instance) { }

    public static BuildResult InsufficientCost => new(Reasons.Cost);
    public static BuildResult Invalid => new(Reasons.Invalid);

    /// <summary>
    /// Tests the instance and not the reason, so a default value, whose reason is None, does not
    /// count as success.
    /// </summary>
    public bool IsSuccess => Instance is not null;
    public bool IsUnaffordable => Reason == Reasons.Cost;
}
