namespace Kelmora.Bases;

/// <summary>How far something is built. Combined flags say in which states a part is shown.</summary>
[Flags]
public enum BuildStates
{
    Unbuilt = 1,
    Building = 2,
    Built = 4,
}
