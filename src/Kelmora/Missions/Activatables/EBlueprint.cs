/*
 * Unlocks a building in the play registry when a soldier uses the blueprint, then tells the
 * player. Interact does not hide the object itself: SetContainer subscribes to the registry, and
 * its change handler shows the blueprint only while the building is locked.
 */
using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>Teaches the player how to build something. It disappears as soon as he knows that, from whatever source.</summary>
public class EBlueprint : EItemPickup, IInteractable, IEntityOrderOnClick
{
    public EBuilding? BuildingTemplate;
    public AudioClipBundle? Sound_Collect;

    private TimedEvent _pickTime;

    public TimedEvent PickTime => _pickTime;

    public virtual Vector3 GetInteractPosition(MonoEntity? source) => Position;

    public virtual void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target)
    {
        // The pick time doubles as a guard, so a second soldier who arrives cannot unlock and
        // announce the building again.
        if (_pickTime.IsSet || BuildingTemplate?.Type is not { } type)
            return;
        _pickTime.Set();
        Sound_Collect.Begin().SetPosition(Position).Play();
        Play?.PlayRegistry?.SetIsUnlocked(type, true);
        Tell(type).Forget();
    }

    public override void SetContainer(IEntityContainer? container)
    {
        // Has to come before the base call, while Play still belongs to the old container;
        // otherwise the old registry would keep calling this object.
        if (Play?.PlayRegistry is { } old)
            old.OnUnlockChanged -= PlayRegistry_OnUnlockChanged;
        base.SetContainer(container);
        if (Play?.PlayRegistry is not { } registry)
            return;
        registry.OnUnlockChanged += PlayRegistry_OnUnlockChanged;
        // Called once by hand, as a building that is already unlocked would raise no event now.
        PlayRegistry_OnUnlockChanged();
    }

    private void PlayRegistry_OnUnlockChanged()
    {
        if (BuildingTemplate?.Type is { } type && Play?.PlayRegistry is { } registry)
            SceneObject.Active = !registry.GetIsUnlocked(type);
    }

    private static async ValueTask Tell(EntityType type)
    {
        if (Game.Instance?.PlayUI is not { } screen || screen.DLG_ItemInfoBoxRef is not { } reference || await reference is not { } box)
            return;
        box.InitialiseAndShow("Blueprint Found", type.Name, type.Icon);
        // A player who has missed what the box said can read it here as well.
        box.SetDismissCallback(() => screen.ShowNotice("Item Added", $"{type.Name}: now available in your build menu", type.Icon));
    }
}
