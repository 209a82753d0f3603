namespace Kelmora.Bases;

/// <summary>Wants to know when a fuse into it begins and ends.</summary>
public interface IFuseModelNotify
{
    void RegisterFusing(TurretFuse fuser, bool fusing);
}
