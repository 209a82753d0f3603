using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>Something that a store sells, lying about for nothing.</summary>
public class EStoreItemPickup : EActivatablePickup, ICollectable
{
    public StoreItem? Item;

    /// <summary>Who keeps it.</summary>
    public Play.StoreTypes Store = Play.StoreTypes.Play;

    private TimedEvent _pickTime;
    private UpdateBinding _updateBinding;

    /// <summary>Raised with every step of its going.</summary>
    public event Action? OnPickup;

    public TimedEvent PickTime => _pickTime;

    public override void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target)
    {
        base.Interact(source, task, ref target);
        PerformPickup(source);
    }

    public void PerformPickup() => PerformPickup(World?.Soldier);

    public virtual void PerformPickup(MonoEntity? source)
    {
        if (_pickTime.IsSet || Item is not { } item || Play?.GetStore(Store) is not { } store)
            return;
        _pickTime.Set();
        Sound_Collect.Begin().SetPosition(Position).Play();
        store.ForcePurchase(item);
        if (item is AbilityGrenade)
            FlyToHand(item);
        if (!_updateBinding.IsValid)
            _updateBinding = World.OnUpdate.Register(0, StepCollecting);
    }

    public override void RegisterSelf(bool enable)
    {
        if (!enable)
            World?.EntityMap?.Register(this, Position, false);
        base.RegisterSelf(enable);
        if (enable)
            World?.EntityMap?.Register(this, Position, true);
    }

    protected override void OnDestroy()
    {
        _updateBinding.Dispose();
        base.OnDestroy();
    }

    private void StepCollecting()
    {
        var isGone = CollectAnimation.Step(Transform, _pickTime.TimeSinceEvent);
        OnPickup?.Invoke();
        if (!isGone)
            return;
        _updateBinding.Dispose();
        NotifyCollected();
    }

    /// <summary>Its icon flies to the button that throws it.</summary>
    private void FlyToHand(StoreItem item)
    {
        if (World?.Effects?.ResourceZoomer is not { } zoomer || Game.Instance?.PlayUI?.ExplorePanel?.GetObjectNoLoad() is not { } panel)
            return;
        foreach (var hand in panel.QSPanels)
        {
            if (!hand.GetContainsItem(item))
                continue;
            var source = new ResourceZoomer.TransformOffset(Transform, 0, 0, 0);
            ResourceZoomer.MakeStaticUI(ref source);
            var burst = new ResourceZoomer.Instance(null)
            {
                Source = source,
                Destination = hand.Transform,
                Type = new()
                {
                    Sprite = item.GetTier(0).Icon,
                    SoundTickInitial = zoomer.DefaultType.SoundTickInitial,
                    SoundTickIn = zoomer.DefaultType.SoundTickIn,
                    SoundTickOut = zoomer.DefaultType.SoundTickOut,
                    SoundTickFinal = zoomer.DefaultType.SoundTickFinal,
                },
            };
            zoomer.AddInstance(ref burst);
            return;
        }
    }
}
