/*
 * Mirrors one switch in two pictures and a camera movement. The state is read again after each
 * frame from the squad or the ability manager, so a change made elsewhere shows here too. SetState
 * passes the player's wish on to them and then reads the result back. When placing begins, the
 * button registers itself as a camera modifier, and Apply removes it once the camera is back.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Menus;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>
/// A button that switches the squad's automatic fire, or begins to place an ability. The camera moves back a little while an
/// ability is being placed.
/// </summary>
public class UIAbilityToggle : UIPlayComponent, ICameraModifier
{
    private const float PullBack = 3;

    private static readonly Easing.EInOut<Easing.EPower> Pull = Easing.PowerInOut(0.3f);

    public Abilities Ability;

    /// <summary>Shown while the ability is on.</summary>
    public Graphic? EnabledImage;

    /// <summary>Shown while the ability is off.</summary>
    public SceneObject? GO_Disabled;

    /// <summary>The card of the ability that the button places.</summary>
    public UIStoreItem? Item;

    private TimedEvent _state;

    public enum Abilities
    {
        None = 0,
        AutoFire = 1,
        InvokeAbility = 2,
    }

    public bool TapToActivate => Ability == Abilities.AutoFire;

    public virtual void Apply(ref CameraData camera)
    {
        var share = Pull.Evaluate(_state.TimeSinceEvent);
        // After switching off, the same curve runs in reverse, from 1 down to 0. The modifier is
        // removed only when the share has reached 0, so the camera doesn't jump.
        if (!_state.IsSet)
        {
            if (share >= 1)
                CameraManager.Instance?.RemoveModifier(this);
            share = 1 - share;
        }
        camera.Position -= camera.Rotation.Rotate(Vector3.UnitZ) * (PullBack * share);
        // The far plane moves out by as much as the camera moves back, so it stays at the same
        // place in the world.
        camera.Far += PullBack * share;
    }

    public virtual bool GetState() => Ability switch
    {
        Abilities.InvokeAbility => Item is { Item: { IsValid: true, Item: var item } } && ReferenceEquals(Play?.AbilityManager?.ActiveAbility, item),
        Abilities.AutoFire => Play?.Squad is { DisableAutoAttack: false },
        _ => false,
    };

    public virtual void SetState(bool enable)
    {
        // The world can refuse only switching on. Switching off passes.
        if (enable && Item?.Item.Item is IStoreItemWorldEnabled limited && World is { } world && !limited.GetIsEnabled(world))
            return;
        if (Ability == Abilities.AutoFire && Play?.Squad is { } squad)
        {
            squad.DisableAutoAttack = !enable;
            Alert(enable ? "Autofire Enabled" : "Autofire Disabled");
        }
        else if (Ability == Abilities.InvokeAbility)
            Place(enable);
        UpdateState();
    }

    public void ToggleAbility() => SetState(!GetState());

    protected override void OnFirstFrame() => UpdateState();

    protected override void OnAfterFrame() => UpdateState();

    /// <summary>Ends placing an ability when the panel closes. The camera then moves back by itself.</summary>
    protected override void OnDisable()
    {
        if (Ability != Abilities.InvokeAbility || !_state.IsSet)
            return;
        // Another ability may have become active since the last update, so GetState is asked again
        // and only the button's own ability is cancelled.
        if (GetState() && Play?.AbilityManager is { } abilities && abilities.IsAlive())
            abilities.Cancel();
        _state.Clear();
    }

    protected override void OnDestroy() => CameraManager.Instance?.RemoveModifier(this);

    private void Place(bool enable)
    {
        if (Item?.Item is not { Store: { } store, Item: Ability ability })
        {
            if (Get<UIStoreQSPanel>()?.GetHasItems() == true)
                Alert("Tap to select");
            return;
        }
        // Asking for an ability that isn't purchased takes the other branch, which cancels
        // whatever is being placed.
        if (enable && store.GetPurchase(ability).IsPurchased && World is { } world)
            Play!.AbilityManager?.Begin(world, Play.Squad, ability, isUsed => Consume(store, ability, isUsed));
        else
            Play?.AbilityManager?.Cancel();
    }

    /// <summary>
    /// Uses up a purchase only for an ability of an infinite tier that was really used. Other
    /// abilities return early, without a refusal either.
    /// </summary>
    private void Consume(StoreContext store, Ability ability, bool isUsed)
    {
        if (!ability.IsInfiniteTier)
            return;
        if (isUsed)
            store.ConsumePurchase(ability);
        else
            PlayUI?.ShowRefusal(ability.Refusal, Transform);
    }

    private void Alert(string message) => PlayUI?.ShowToolAlert(message, Transform);

    private void UpdateState()
    {
        if (_state.SetChecked(GetState()) && _state.IsSet && Ability == Abilities.InvokeAbility && CameraManager.Instance is { } cameras)
        {
            // The modifier may still be registered from a way back that hasn't finished. Removing
            // it first keeps it from being applied twice.
            cameras.RemoveModifier(this);
            cameras.AddModifier(this);
        }
        if (EnabledImage is not null)
            EnabledImage.Enabled = _state.IsSet;
        if (GO_Disabled is not null)
            GO_Disabled.Active = !_state.IsSet;
    }
}
