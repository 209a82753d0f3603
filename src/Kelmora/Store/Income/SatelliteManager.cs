using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.WorldLogic;

namespace Kelmora.Store;

/// <summary>Sends balloons through the view from time to time.</summary>
public sealed class SatelliteManager : Component, IActivatable
{
    private const float Margin = 3;
    private const float Sides = 4;
    private const float ClimbRate = 1;
    private const float ApproachSeconds = 1;

    /// <summary>
    /// Where the first balloon flies to, as fractions of the view. It is beside the centre, and not
    /// covered by the interface.
    /// </summary>
    private static readonly Vector2 MeetingPoint = new(0.74f, 0.66f);

    public World? World;

    /// <summary>The templates from which the balloons are copied.</summary>
    public ESatellite[] Satellites = [];

    public Vector2 SpeedRange = new(5, 10);

    /// <summary>The height above the ground at which the borders of the view are determined.</summary>
    public float RangeAltitude = 3;

    public float SatelliteAltitude = 5;
    public float SpawnInterval = 30;

    /// <summary>Balloons come only while this condition is met.</summary>
    public WorldCondition? EnableSatellites;

    /// <summary>
    /// Until this condition is met, the first balloon flies to where the player looks, and waits there to be clicked.
    /// </summary>
    public WorldCondition? AreKnown;

    private readonly List<ESatellite> _satellites = [];
    private float _charge;

    public IReadOnlyList<ESatellite> Flying => _satellites;

    /// <summary>True while a balloon is flying whose package was dropped.</summary>
    public bool IsActivated => _satellites.Exists(static satellite => satellite.State == ESatellite.States.FlyingNoTap);

    void IActivatable.SetActivated(bool activated) { }
    void IActivatable.RegisterListener(IActivatableListener listener, bool enable) { }

    /// <summary>
    /// Writes or reads the places of packages that require an advert. After loading they fall down there again.
    /// </summary>
    public void Serialize(JBScope scope)
    {
        var place = default(Vector3);
        if (scope.IsWriting)
            foreach (var entity in World!.Entities)
                if (entity is ESatellite { RequireAdwatch: true, State: ESatellite.States.Crashing or ESatellite.States.Crashed })
                {
                    place = entity.Position;
                    scope.SerializeMQ(ref place);
                }
        while (scope.IsReading && scope.CanReadOrWrite(3 * sizeof(short)) && scope.SerializeMQ(ref place)
            && Array.Find(Satellites, static one => one.RequireAdwatch)?.PackageTemplate is { } template)
        {
            var package = MonoEntityExt.Create(template, World!);
            package.Transform.Position = place;
            package.BeginCrash();
        }
    }

    /// <summary>
    /// Sends a balloon from one side of the view to the other. Does nothing while the world isn't visible.
    /// </summary>
    public void ForceSpawnSatellite()
    {
        var view = GetSpawnRect();
        if (!(view.Width > 0) || !(view.Height > 0) || Satellites.Length == 0)
            return;
        var from = Chance.Range(0, Sides);
        var start = GetEdge(view, from);
        var way = (GetEdge(view, (from + 2 + Chance.Range(-0.5f, 0.5f)) % Sides) - start).Unit();
        if (way == default)
            return;
        var velocity = way * Chance.Range(SpeedRange.X, SpeedRange.Y);
        var place = new Vector3(start.X, 0, start.Y);
        CreateInstance(place with { Y = GetAltitude(place) }, new(velocity.X, 0, velocity.Y));
        _charge = 0;
    }

    /// <summary>The part of the ground that is in view, with a margin around it.</summary>
    public Rect GetSpawnRect() => CameraManager.FindMainCamera() is { Enabled: true } camera
        ? camera.ProjectViewportToWorld(Vector3.UnitY, RangeAltitude + GetGround(camera.ProjectViewportToWorld(MeetingPoint, Vector3.UnitY, RangeAltitude)))
            .Expand(Margin)
        : default;

    /// <summary>A point on the border of a rectangle. Each side has a length of 1.</summary>
    public static Vector2 GetEdge(Rect view, float at) => new(
        view.XMin + Scalar.Clamp01(1.5f - MathF.Abs(at - 1.5f)) * view.Width,
        view.YMin + Scalar.Clamp01(1.5f - MathF.Abs(at - 2.5f)) * view.Height);

    public ESatellite CreateInstance(Vector3 start, Vector3 velocity)
    {
        var satellite = MonoEntityExt.Create(SelectTemplate(), World!);
        satellite.Transform.Position = start;
        satellite.Transform.Rotation = Turn.About(Vector3.UnitY, Chance.Range(0, 360f));
        satellite.Initialise(velocity);
        _satellites.Add(satellite);
        return satellite;
    }

    /// <summary>
    /// Chooses the next balloon at random. One that requires an advert comes only when an advert is ready and the
    /// player already knows balloons.
    /// </summary>
    private ESatellite SelectTemplate()
    {
        var template = Satellites.SelectRandom();
        return template.RequireAdwatch && (Game.Instance?.AdvertManager?.GetIsAdvertReady() != true || !AreKnown.IsMet(World))
            ? Array.Find(Satellites, static other => !other.RequireAdwatch) ?? template
            : template;
    }

    protected override void OnFrame()
    {
        // Films show the land without balloons.
        var isFilm = CinematicManager.Instance is { ActiveCinematic: not null };
        foreach (var satellite in _satellites)
            if (satellite.IsAlive())
                satellite.SceneObject.Active = !isFilm;
        if (isFilm || World is not { IsInitialised: true } || !EnableSatellites.IsMet(World))
            return;
        _charge += Clock.FrameTime;
        if (_charge > SpawnInterval)
            ForceSpawnSatellite();
        var land = new Vector2(MathF.Floor(World.Size.X), MathF.Floor(World.Size.Y));
        for (var i = _satellites.Count - 1; i >= 0; i--)
        {
            var satellite = _satellites[i];
            if (satellite.IsAlive() && satellite.IsFlying)
            {
                var approach = FindApproach(satellite);
                var place = satellite.Position + (approach ?? satellite.Direction * Clock.FrameTime);
                var rise = GetAltitude(place) - place.Y;
                satellite.Transform.Position = place with { Y = place.Y + MathF.MinMagnitude(rise, MathF.CopySign(ClimbRate * Clock.FrameTime, rise)) };
                // Balloons are removed where the land ends, not the view, because the map shows more of the land.
                if (approach is not null || !HasLeft(satellite, land))
                    continue;
                satellite.DestroySelf();
            }
            // A balloon that comes down moves by itself.
            _satellites.RemoveAt(i);
        }
    }

    private Vector3? FindApproach(ESatellite satellite) =>
        ReferenceEquals(satellite, _satellites[0]) && satellite.State == ESatellite.States.Flying && !AreKnown.IsMet(World)
            && CameraManager.FindMainCamera() is { Enabled: true } camera
            ? (camera.ProjectViewportToWorld(MeetingPoint, Vector3.UnitY, satellite.Position.Y) - satellite.Position)
                * Scalar.Clamp01(Clock.FrameTime / ApproachSeconds)
            : null;

    /// <summary>The height at which balloons fly at this place. It follows the hills.</summary>
    private float GetAltitude(Vector3 place) => SatelliteAltitude + GetGround(place);

    private float GetGround(Vector3 place) => MathF.Max(World?.GetHeightAt(place) ?? 0, 0);

    private static bool HasLeft(ESatellite satellite, Vector2 land)
    {
        var (place, way) = (satellite.Position, satellite.Direction);
        var x = ((way.X > 0 ? land.X : 0) - place.X) / way.X;
        var z = ((way.Z > 0 ? land.Y : 0) - place.Z) / way.Z;
        return (float.IsNaN(x) ? z : float.IsNaN(z) ? x : MathF.Min(x, z)) < 0;
    }
}
