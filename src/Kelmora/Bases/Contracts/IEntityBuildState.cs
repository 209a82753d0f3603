namespace Kelmora.Bases;

/// <summary>How far what stands there is built.</summary>
public interface IEntityBuildState
{
    BuildStates BuildState { get; }
}
