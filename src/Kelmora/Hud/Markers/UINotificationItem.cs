using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>One row in the list of things that need the player. A click leads there.</summary>
public class UINotificationItem : UIPlayComponent, IUIItem<object>, IUpdatable
{
    // The bounce begins after its first fall, so that the icon hops up from its resting place.
    private const float FirstHop = 1 / 2.75f;

    private const float RestRate = 2;
    private const float Rest = 0.5f;

    /// <summary>The text "Name".</summary>
    public DynamicText DynamicText = new();

    public Graphic? BG;

    /// <summary>The icon, which hops by its pivot.</summary>
    public Image? Icon;

    private TimedEvent _isNotifying;
    private Updatables.Reference _updateBinding;

    public UINotificationsList? ListUI { get; private set; }
    public virtual object Item { get; private set; } = null!;
    public bool IsNotifying => _isNotifying.IsSet;

    public virtual void Initialise(object item)
    {
        Item = item;
        SceneObject.Active = true;
        var (name, icon) = item is UIToolTip.IToolTipTarget target && target.GetToolTipData() is var data ? (data.Name, data.Icon) : (item.ToString(), null);
        var look = ListUI?.GetOverridesFor(item) ?? default;
        if (look.BGColor.A > 0)
            BG?.Color = look.BGColor;
        Icon?.Sprite = look.Icon ?? icon ?? Icon.Sprite;
        DynamicText.SetDynamic("Name", look.Prefix + name);
        DynamicText.Push();
    }

    /// <summary>
    /// Called by the button of the row. Shows the base or the squad, or takes the reward of a finished mission.
    /// </summary>
    public virtual void SelectItem()
    {
        if (PlayUI is not { } hud)
            return;
        if (Item is BaseSegment segment && segment.IsAlive())
        {
            if (hud.GetIsViewing(segment))
                World?.InstancedReticle?.Nod(segment.Activators[0].Position);
            hud.BeginViewSegment(segment);
        }
        else if (Item is MissionInstanceV2 { IsValid: true } done && done.System?.GetMissionIsClaimable(done) == true)
        {
            MissionPay.Take(done);
        }
        else if (Item is MissionInstanceV2 { IsValid: true } mission)
        {
            if (hud.BeginViewBaseOf(mission, this))
                return;
            if (mission.ActiveSquad is null)
                mission.ForceActivateMission();
            if ((mission.ActiveSquad ?? Play?.Squad) is { } squad)
                hud.BeginViewSquad(squad);
        }
    }

    /// <summary>Sets whether the icon hops.</summary>
    public void SetNotifying(bool notify)
    {
        if (_isNotifying.SetChecked(notify) && !_updateBinding.IsValid && Play is { } play)
            _updateBinding = play.OnUpdate.Register(0, this);
    }

    public virtual void OnUpdate()
    {
        if (Icon is not { RectTransform: var rect })
        {
            _updateBinding.Dispose();
            return;
        }
        var pivot = rect.Pivot;
        if (_isNotifying.IsSet)
        {
            var beat = Scalar.Clamp01(_isNotifying.TimeSinceEvent % 1);
            pivot.Y = Rest * Easing.Bounce(0, 1, FirstHop + (1 - FirstHop) * beat);
        }
        else if ((pivot.Y = Scalar.MoveTowards(pivot.Y, Rest, RestRate * Clock.FrameTime)) == Rest)
            _updateBinding.Dispose();
        rect.Pivot = pivot;
    }

    protected override void OnCreate() => ListUI = GetAbove<UINotificationsList>();

    protected override void OnDisable()
    {
        _isNotifying.Clear();
        _updateBinding.Dispose();
    }
}
