namespace Kelmora.Bases;

/// <summary>An entity that is told when another one is being fused into it.</summary>
public interface IFuseModelNotify
{
    void RegisterFusing(TurretFuse fuser, bool fusing);
}
