using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Store;

/// <summary>
/// A seller who appears in the world while the player's turrets have a certain strength. He sells a single item, once.
/// </summary>
public sealed class EStarterPack : MonoEntity, IEntityTappable, ISystemUpdatable
{
    public float MinimumLevel = 9.3f;

    /// <summary>The turret level from which on the seller is gone.</summary>
    public float MaximumLevel = 12;

    public StoreItem? StarterPack;
    public CrossSceneReference<DLG_StoreItem>? StarterPackUI;

    private World? _steppedBy;
    private TimedEvent _activated;

    public override void RegisterSelf(bool enable)
    {
        base.RegisterSelf(enable);
        SetRegistered(enable);
    }

    public void SetRegistered(bool enable)
    {
        if (enable == _steppedBy is not null)
            return;
        _steppedBy?.RegisterCoarseUpdatable(this, false);
        _steppedBy = enable ? World : null;
        _steppedBy?.RegisterCoarseUpdatable(this, true);
    }

    public void SetActive(bool enable)
    {
        _activated.Set(enable);
        SceneObject.Active = enable;
    }

    public void Step(in WorldTime time)
    {
        if (StarterPack is not null && Play?.Store_Play?.GetPurchase(StarterPack).IsPurchased == true)
        {
            SetRegistered(false);
            SetActive(false);
            return;
        }
        var level = World?.ComputeCumulativeTurretLevel4().CumulativeLevel4 ?? -1;
        var isShown = MinimumLevel <= level && level < MaximumLevel;
        if (isShown != SceneObject.Active)
            SetActive(isShown);
    }

    public void NotifyTapped(UXEntityTapInteraction interaction, Performance performance) => ShowOffer().Forget();

    private async ValueTask ShowOffer()
    {
        if (StarterPackUI is null || StarterPack is null || await StarterPackUI is not { } dialog)
            return;
        if (Play?.Store_Play is { } store)
            dialog.InitialiseAndShow(store, StarterPack);
    }
}
