namespace Kelmora.Bases;

/// <summary>Has parts that fly over when it is fused, unpacked or made.</summary>
public interface IFuseModel
{
    FuseEffectModel? FuseModel { get; }
}
