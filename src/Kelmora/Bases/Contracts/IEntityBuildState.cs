namespace Kelmora.Bases;

/// <summary>An entity that tells how far it is built.</summary>
public interface IEntityBuildState
{
    BuildStates BuildState { get; }
}
