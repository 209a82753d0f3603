using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Mathematics;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>A named part of the land with a light of its own, which comes and goes across its border.</summary>
public class ZoneRegion : PolygonGradient2D, IPolygonEnterable, IActivatable
{
    private const float Entered = 0.5f;

    public DisplayData Display = new();
    public bool EnableEnterNotification = true;
    public LightSnapshot? LightSnapshot;

    private readonly List<IActivatableListener> _listeners = [];
    private readonly List<Squad> _squads = [];
    private World? _world;
    private TimeOfDay.LightOverride? _lightOverride;
    private UpdateBinding _updateBinding;
    private float _lightShown;

    /// <summary>True when the squad has crossed the border, or begins to.</summary>
    public bool IsEntered { get; set; }

    /// <summary>True when the squad has been there.</summary>
    public virtual bool IsActivated { get; private set; }

    /// <summary>1 to show the light. 0 while the player views a base, which may lie far from the squad.</summary>
    private static float LightWanted => UIPlay.Instance?.GetActiveStableComponent() is BaseSegment ? 0 : 1;

    public virtual void SetActivated(bool activated)
    {
        if (IsActivated == activated)
            return;
        IsActivated = activated;
        WatcherList.Tell(_listeners, this, static (listener, zone) =>
        {
            listener.NotifyActivated(zone);
            listener.NotifyActivatedChanged(zone, zone.IsActivated);
        });
        if (activated && EnableEnterNotification)
            ShowEnterNotification();
    }

    public virtual void RegisterListener(IActivatableListener listener, bool enable) => _listeners.AddRemove(listener, enable);

    public virtual void ShowEnterNotification() => Announce().Forget();

    public virtual void NotifyEntered(Squad squad, bool isEntered)
    {
        _squads.AddRemove(squad, isEntered);
        if (_world?.TimeOfDay is { } light && LightSnapshot is not null)
        {
            light.RemoveOverride(ref _lightOverride);
            if (isEntered)
                _lightOverride = light.BeginOverride(LightSnapshot, 0);
            _lightShown = LightWanted;
        }
        if (isEntered && !_updateBinding.IsValid)
            _updateBinding = World.OnUpdate.Register(0, OnUpdate);
    }

    protected override void OnEnable()
    {
        _world = GetAbove<World>();
        _world?.RegisterZone(this, true);
    }

    protected override void OnDisable()
    {
        _world?.RegisterZone(this, false);
        _world?.TimeOfDay?.RemoveOverride(ref _lightOverride);
        _world = null;
        // While it is disabled, the zone is not told which squads leave.
        _squads.Clear();
        IsEntered = false;
    }

    protected override void OnDestroy() => _updateBinding.Dispose();

    private void OnUpdate()
    {
        var weight = 0f;
        foreach (var squad in _squads)
            weight = MathF.Max(weight, 1 - GetNearest(squad.GetPosition()).InterpolationY);
        // While a story has the whole screen, the name of the land waits.
        if (weight > Entered && Game.Instance?.Coordinator?.CinematicManager is not { IsCinematicActive: true })
            SetActivated(true);
        // A film keeps the light in which it begins.
        if (UIPlay.Instance is not { ViewMode: UIPlay.ViewModes.Cinematic })
            _lightShown = Scalar.MoveTowards(_lightShown, LightWanted, Clock.FrameTime);
        if (_lightOverride is not null)
            _lightOverride.Intensity = weight * _lightShown;
        if (weight <= 0 && _squads.Count == 0)
            _updateBinding.Dispose();
    }

    /// <summary>
    /// Tells the player where the squad is. Not in a base, where this would cover the base's name, nor in place of a box that is being
    /// read.
    /// </summary>
    private async ValueTask Announce()
    {
        if (Game.Instance is { PlayUIRef: { } play } && await play is { ViewMode: not UIPlay.ViewModes.Base, DLG_ItemInfoBoxTinyRef: { } reference }
            && await reference is { IsActive: false } box)
            box.InitialiseAndShow($"Entering {Display.Name}", Display.Subtitle, Display.Icon);
    }

    public struct DisplayData()
    {
        public string Name = "";
        public string Subtitle = "";
        public Sprite? Icon;
    }
}
