using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>A button in the bar of a base. It is updated while its look changes, and then switches itself off.</summary>
public abstract partial class UISegFeatureButton : Component
{
    private const float FadeDuration = 0.15f;

    /// <summary>The text "Name".</summary>
    public DynamicText DynamicText = new();

    public UIVisualStateSet? NameSet;
    public Image? Background;
    public UIVisualStateSet? BackgroundSet;

    /// <summary>The edge that is drawn around the button.</summary>
    public Image? Edge;
    public UIVisualStateSet? EdgeSet;

    private TimedEvent<VisualState> _state;

    /// <summary>The state of the button for the player, and whether it is selected.</summary>
    public readonly record struct VisualState(int ItemState, bool Selected)
    {
        public static VisualState Default => new((int)UIVisualStateSet.ItemStates.Purchased, false);
    }

    public UIBarButtons? BarButtonsUI { get; private set; }
    public UIPlay? PlayUI => BarButtonsUI?.PlayUI;
    public Play? Play => PlayUI?.Play;
    public BaseSegment? BaseSegment { get; private set; }

    protected VisualState State => _state.Value;
    protected UIVisualStateSet.ItemStates ItemState => (UIVisualStateSet.ItemStates)_state.Value.ItemState;

    public virtual void Initialise(UIBarButtons bar)
    {
        BarButtonsUI = bar;
        _state.Set(VisualState.Default);
    }

    public virtual void UpdateTarget(object? target)
    {
        if (target is BaseSegment segment)
            SetBaseSegment(segment);
    }

    /// <summary>Updates the look of the button. True while a colour still fades.</summary>
    public virtual bool UpdateState()
    {
        var isFading = false;
        if (Background is not null && BackgroundSet is not null)
            isFading |= Fade(Background, BackgroundSet);
        if (Edge is not null && EdgeSet is not null)
            isFading |= Fade(Edge, EdgeSet);
        if (NameSet is not null)
            foreach (var text in DynamicText.Items)
                if (text is not null)
                    isFading |= Fade(text, NameSet, BarButtonsUI?.LabelOpacity ?? 1);
        return isFading;
    }

    public virtual void SetBaseSegment(BaseSegment? segment) => BaseSegment = segment;

    public void SetItemState(VisualState newState)
    {
        if (newState == _state.Value)
            return;
        _state.Set(newState);
        Enabled = true;
    }

    protected override void OnAfterFrame()
    {
        if (!UpdateState())
            Enabled = false;
    }

    protected bool Fade(Graphic graphic, UIVisualStateSet set, float opacity = 1)
    {
        if ((set.Flags & UIVisualStateSet.InternalState.HasColor) == 0)
            return false;
        var time = _state.TimeSinceEvent;
        var goal = Blend(set.GetColor(ItemState));
        graphic.Color =
            Color.Lerp(graphic.Color, goal with { A = goal.A * opacity }, Scalar.Clamp01(Easing.StatefulPowerInOut(time, Clock.FrameTime, FadeDuration)));
        return time < FadeDuration;
    }

    /// <summary>
    /// Fades an image to its new state. Its sprite changes at once when the new state has none, and otherwise after the colours
    /// have changed.
    /// </summary>
    protected bool Fade(Image image, UIVisualStateSet set)
    {
        var flags = set.Flags;
        if ((flags & UIVisualStateSet.InternalState.HasSprite) != 0)
        {
            var sprite = set.GetSprite(ItemState);
            var delay = sprite is null || (flags & UIVisualStateSet.InternalState.HasColor) == 0 ? 0 : FadeDuration;
            if (_state.TimeSinceEvent >= delay)
            {
                image.Enabled = sprite is not null;
                if (sprite is null)
                    return false;
                image.Sprite = sprite;
            }
        }
        return Fade((Graphic)image, set);
    }

    private Color Blend(Color color)
    {
        if (!State.Selected || BarButtonsUI is not { SelectedColorOverride: var chosen })
            return color;
        return Color.Lerp(color, chosen.WithAlpha(1), Scalar.Clamp01(chosen.A));
    }
}
