using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>Names a base that is attacked, and leads there.</summary>
public sealed class UIBaseAlarm : Component
{
    /// <summary>Seconds in which another hit belongs to the same attack, also on what was mended meanwhile.</summary>
    private const float SameAttack = 60;

    /// <summary>Shows "Name".</summary>
    public DynamicText DynamicText = new();

    /// <summary>How much is left of the beacon.</summary>
    public Slider? HealthBar;

    /// <summary>Glows behind the bar.</summary>
    public Graphic? HPBacking;

    public Button? VisitButton;

    /// <summary>Once for each attack.</summary>
    public AudioClipBundle? Sound_Alarm;

    /// <summary>When each base was last attacked.</summary>
    private readonly Dictionary<BaseSegment, TimedEvent> _struck = [];

    /// <summary>The base that is attacked; none while all is well.</summary>
    public BaseSegment? Segment { get; private set; }

    /// <summary>Told again and again of every base, for as long as the attack on it lasts.</summary>
    public void Warn(BaseSegment segment)
    {
        if (_struck.GetValueOrDefault(segment).TimeSinceEvent > SameAttack)
            Sound_Alarm.PlayOrNull();
        _struck[segment] = TimedEvent.Now;
    }

    public void Initialise(BaseSegment? segment)
    {
        Segment = segment;
        SceneObject.Active = segment is not null && !IsInTheWay;
        ShowName();
    }

    /// <summary>
    /// Fences are struck all the time, and mended. It is serious once somebody has got past them to the beacon. To who watches his wave there it is no news.
    /// </summary>
    public static bool ComputeShouldDisplayFor(BaseSegment segment) =>
        !IsFoughtInView(segment) && Array.Exists(segment.Activators, static beacon => beacon is { IsUnderAttack: true, HasFallen: false });

    /// <summary>Looks at the base.</summary>
    public void VisitBase()
    {
        if (Segment.IsAlive())
            UIPlay.Instance?.BeginViewSegment(Segment);
    }

    protected override void OnAfterFrame()
    {
        HPBacking?.Color = HPBacking.Color.SetA(0.8f + 0.2f * MathF.Sin(3 * TimedEvent.Clock));
        if (Segment is null)
            return;
        HealthBar?.SetWithoutEvent(Segment.Activators is [{ MaxHitPoints: > 0 } beacon, ..] ? (float)beacon.HitPoints / beacon.MaxHitPoints : 1);
        ShowName();
    }

    private static bool IsFoughtInView(BaseSegment segment) =>
        UIPlay.Instance is { ViewMode: UIPlay.ViewModes.Base } hud && ReferenceEquals(hud.ActiveSegment, segment)
        && segment.IsInBattle;

    /// <summary>Whether a base is looked at. The plate would lie over its upper edge, and the row at the right tells of it there.</summary>
    private static bool IsInTheWay => UIPlay.Instance is { ViewMode: UIPlay.ViewModes.Base };

    private void ShowName()
    {
        if (Segment is null)
            return;
        DynamicText.SetDynamic("Name", Segment.Configuration.Name ?? "");
        DynamicText.Push();
    }
}
