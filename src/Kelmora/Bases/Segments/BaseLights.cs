using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Rendering;

namespace Kelmora.Bases;

/// <summary>
/// Shows whether a base is lit. When the base is lit, a ring of light runs from the beacon outward, and switches on each lamp
/// that it reaches; when the base goes dark, the lamps go out from the rim inward.
/// </summary>
public sealed class BaseLights : Component, BaseSegment.IOnMode, BaseSegment.IOnLevel
{
    /// <summary>Seconds until the ring of light has reached the rim.</summary>
    public const float WakeDuration = 2;

    private const float ColumnBegins = 0.4f;
    private const float RingBegins = 0.8f;
    private const float FallDuration = 1.2f;
    private const float DarkFloor = 0.68f;
    private const float StoreyDrop = 2;
    private const float StoreyDuration = 0.5f;
    private const float LongAgo = 8;
    private const float Breath = 0.04f;
    private const float BreathDuration = 5;

    private static readonly PropertyId Colour = "_Color";

    public BaseSegment? Segment;

    /// <summary>The radius, in metres, up to which the ring of light runs.</summary>
    public float Radius = 13;

    public LampPost[] Lamps = [];

    /// <summary>The floor of the base, and the marked places on it.</summary>
    public Renderer[] Floor = [];

    /// <summary>The flat ring of light. Like the column, it has size 1.</summary>
    public Transform? Ring;

    public Transform? Column;

    /// <summary>Objects that are shown only while the base is dark, such as plants.</summary>
    public SceneObject[] Neglect = [];

    /// <summary>The storeys of the beacon, from the lowest.</summary>
    public Transform[] Storeys = [];

    /// <summary>The part that stands on the highest storey.</summary>
    public Transform? Top;

    public AudioClipBundle? Sound_Lamp;
    public AudioClipBundle? Sound_Power;

    private readonly PropertySet _properties = new();
    private TimedEvent _isLit;
    private TimedEvent<int> _storeys;
    private float _reach;
    private bool _isMoving;

    /// <summary>A lamp: the glass that shines, and the light it throws.</summary>
    public record struct LampPost(SceneObject Glass, Lamp? Light);

    public void NotifySegmentMode(BaseSegment segment, BaseSegment.Modes omode, BaseSegment.Modes nmode)
    {
        var isLit = BaseSegment.GetIsPowered(nmode);
        if (!_isLit.SetChecked(isLit))
            return;
        // While the game is loading, the change counts as long past, so that no animation plays.
        if (segment.World?.Play is not { IsLoaded: true })
            _isLit.SetEventTime(Clock.Time - LongAgo);
        else if (isLit)
            Sound_Power.Begin().SetPosition(Transform.Position).Play();
        _isMoving = true;
        Enabled = true;
    }

    public void NotifySegmentLevel(BaseSegment segment, int olevel, int nlevel)
    {
        if (nlevel < 0)
            return;
        var count = Math.Clamp(nlevel + 1, 1, Math.Max(1, Storeys.Length));
        if (_storeys.Value == count)
            return;
        _storeys.Set(count);
        if (segment.World?.Play is not { IsLoaded: true })
            _storeys.SetEventTime(Clock.Time - LongAgo);
        _isMoving = true;
        Enabled = true;
        ShowStoreys(_storeys.TimeSinceEvent);
    }

    protected override void OnCreate()
    {
        _storeys.Set(1);
        Finish();
        Segment ??= GetAbove<BaseSegment>();
        Segment?.RegisterOnMode(this, true);
        Segment?.RegisterOnLevel(this, true);
    }

    protected override void OnDestroy()
    {
        Segment?.RegisterOnMode(this, false);
        Segment?.RegisterOnLevel(this, false);
    }

    protected override void OnFrame()
    {
        if (Top is not null && _isLit.IsSet)
            Top.LocalScale = new(1 + Breath * MathF.Sin(Clock.Time * MathF.Tau / BreathDuration));
        if (!_isMoving)
            return;
        var time = _isLit.TimeSinceEvent;
        if (_isLit.IsSet)
        {
            Show(Column, time is > ColumnBegins and < WakeDuration,
                new(Scalar.Clamp01((WakeDuration - time) * 2), Scalar.Clamp01((time - ColumnBegins) * 3), 0));
            SetReach(Radius * Scalar.Clamp01((time - RingBegins) / (WakeDuration - RingBegins)), time is > RingBegins and < WakeDuration);
        }
        else
        {
            SetReach(Radius * (1 - Scalar.Clamp01(time / FallDuration)), false);
        }
        var drop = _storeys.TimeSinceEvent;
        ShowStoreys(drop);
        if (time <= WakeDuration || drop <= StoreyDuration)
            return;
        _isMoving = false;
        Finish();
    }

    private void Finish()
    {
        Show(Column, false, default);
        SetReach(_isLit.IsSet ? Radius : -1, false);
        ShowStoreys(StoreyDuration);
        if (!_isLit.IsSet)
            Enabled = _isMoving;
    }

    /// <summary>Switches on everything within a radius, and everything beyond it off.</summary>
    private void SetReach(float reach, bool showsRing)
    {
        Show(Ring, showsRing, new(reach, 1, 0));
        foreach (var (glass, light) in Lamps)
        {
            var place = glass.Transform.Position - Transform.Position;
            var isOn = _isLit.IsSet ? new Vector2(place.X, place.Z).Length() <= reach + 0.01f : new Vector2(place.X, place.Z).Length() < reach;
            if (glass.Active == isOn)
                continue;
            glass.Active = isOn;
            if (light is not null)
                light.Enabled = isOn;
            if (_isMoving && isOn)
                Sound_Lamp.Begin().SetPosition(glass.Transform.Position).Play();
        }
        foreach (var thing in Neglect)
            thing.Active = !_isLit.IsSet && reach <= 0;
        if (reach == _reach)
            return;
        _reach = reach;
        var brightness = Scalar.Lerp(DarkFloor, 1, Scalar.Clamp01(reach / Radius));
        _properties.SetVector(Colour, new Vector4(brightness, brightness, brightness, 1));
        foreach (var part in Floor)
            part.SetProperties(_properties);
    }

    /// <summary>Shows the storeys, and lets the highest one fall into its place.</summary>
    private void ShowStoreys(float time)
    {
        var count = _storeys.Value;
        var fall = StoreyDrop * (1 - Easing.PowerIn(0, 1, 2, Scalar.Clamp01(time / StoreyDuration)));
        for (var i = 0; i < Storeys.Length; i++)
        {
            Storeys[i].SceneObject.Active = i < count;
            if (i == count - 1)
                Storeys[i].LocalPosition = new(0, Storeys[0].LocalPosition.Y + (i == 0 ? 0 : i + fall), 0);
        }
        if (Top is not null && Storeys.Length > 0)
            Top.LocalPosition = new(0, Storeys[0].LocalPosition.Y + count + (count > 1 ? fall : 0), 0);
    }

    /// <param name="size">The width of the object in X, and its height in Y.</param>
    private static void Show(Transform? thing, bool isShown, Vector3 size)
    {
        if (thing is null)
            return;
        if (thing.SceneObject.Active != isShown)
            thing.SceneObject.Active = isShown;
        if (isShown)
            thing.LocalScale = new(size.X, size.Y, size.X);
    }
}
