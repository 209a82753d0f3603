namespace Kelmora.Bases;

/// <summary>An entity that accepts build points only at certain times.</summary>
public interface IEntityBuildableState
{
    bool GetIsInBuildableState();
    void SetBuildableState(bool enable);
}
