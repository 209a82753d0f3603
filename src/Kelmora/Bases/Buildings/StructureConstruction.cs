namespace Kelmora.Bases;

/// <summary>Counts how far something is built.</summary>
[StandIn]
public class StructureConstruction
{
    public int BuildPoints;
    public int TotalBuildPoints = 100;

    public BuildStates BuildState { get; private set; } = BuildStates.Unbuilt;
    public bool IsComplete => BuildState == BuildStates.Built;

    public void SetBuildState(BuildStates state) => BuildState = state;
    public void SetBuildPoints(int value) => BuildPoints = value;
    public void ForceBuildPoints() => (BuildPoints, BuildState) = (TotalBuildPoints, BuildStates.Built);
}
