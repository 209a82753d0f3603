namespace Kelmora.Bases;

/// <summary>An entity with parts that fly when it is fused, unpacked or made.</summary>
public interface IFuseModel
{
    FuseEffectModel? FuseModel { get; }
}
