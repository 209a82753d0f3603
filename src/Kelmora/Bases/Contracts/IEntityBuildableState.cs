namespace Kelmora.Bases;

/// <summary>Takes build points only at times.</summary>
public interface IEntityBuildableState
{
    bool GetIsInBuildableState();
    void SetBuildableState(bool enable);
}
