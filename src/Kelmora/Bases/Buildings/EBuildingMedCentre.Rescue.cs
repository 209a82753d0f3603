using Kelmora.Foundation;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Bases;

// The drones that fly wounded soldiers home.
public partial class EBuildingMedCentre
{
    private const float Arrived = 1e-10f;
    private const float DropRadius = 2;
    private const float SwingHeight = 8;

    /// <summary>The template of a drone.</summary>
    public Transform? DroneTemplate;

    private readonly List<Instance> _instances = [];
    private RescueLogic? _rescueLogic;

    public enum Phases
    {
        Pickup = 0,
        Rescuing = 1,
        Rescue = 2,
    }

    /// <summary>One flight of a drone.</summary>
    public sealed class Instance(IEntityRescuable item, Transform drone)
    {
        public IEntityRescuable Item { get; } = item;
        public Transform Drone { get; } = drone;
        public TimedEvent<Phases> Phase { get; private set; } = Phases.Pickup;

        public void SetPhase(Phases phase) => Phase = phase;
    }

    /// <summary>Moves the drones in each frame while there are any.</summary>
    public sealed class RescueLogic(EBuildingMedCentre medCentre) : IUpdatable, IDisposable
    {
        private Updatables.Reference _updateBinding;

        public void RequireUpdate(bool enable)
        {
            if (!enable)
                _updateBinding.Dispose();
            else if (!_updateBinding.IsValid && medCentre.Play is { } play)
                _updateBinding = play.OnUpdate.Register(0, this);
        }

        public void OnUpdate() => medCentre.WorldUpdate();
        public void Dispose() => RequireUpdate(false);
    }

    /// <summary>Sends a drone to a wounded soldier, who waits for it from now on.</summary>
    public void BeginRescuing(IEntityRescuable item)
    {
        (_rescueLogic ??= new RescueLogic(this)).RequireUpdate(true);
        var drone = DroneTemplate is { } template
            ? Engine.Template.Instantiate(template.SceneObject, SceneObject).Transform
            : new SceneObject("Drone", SceneObject).Transform;
        drone.SceneObject.Active = true;
        _instances.Add(new Instance(item, drone));
        item.RegisterRescueSource(this);
    }

    /// <summary>The height of a drone above the straight way: an arc over the duration, 2 high in its middle.</summary>
    public static Vector3 GetSwing(float time, float duration)
    {
        var s = Scalar.Clamp01(time / duration);
        return new(0, SwingHeight * s * (1 - s), 0);
    }

    /// <summary>Moves a progress on by one frame, at most one above its base, and returns the times before and after.</summary>
    public static void ProgressTime(ref float progress, float progressBase, float duration, out float t0, out float t1)
    {
        progress = MathF.Max(progress, progressBase);
        t0 = (progress - progressBase) * duration;
        progress = MathF.Min(progress + TimedEvent.ClockDelta / duration, progressBase + 1);
        t1 = (progress - progressBase) * duration;
    }

    private void WorldUpdate()
    {
        for (var i = 0; i < _instances.Count; i++)
        {
            var flight = _instances[i];
            if (!flight.Item.IsAlive() || Fly(flight))
            {
                flight.Drone.SceneObject.Destroy();
                _instances.RemoveAt(i--);
            }
        }
        _rescueLogic!.RequireUpdate(_instances.Count > 0);
    }

    /// <summary>Moves a drone and the soldier it carries. True when the flight is over.</summary>
    private bool Fly(Instance flight)
    {
        var item = ((Component)flight.Item).Transform;
        var behind = item.DirectionToWorld(-Vector3.UnitZ);
        var (drone, lying) = (flight.Drone.Position, item.Position);
        var pickup = lying + behind;
        var age = flight.Phase.TimeSinceEvent;
        switch (flight.Phase.Value)
        {
            case Phases.Pickup:
                MoveTowardsPivot(ref drone, pickup, age);
                if (Vector3.DistanceSquared(drone, pickup) < Arrived)
                    flight.SetPhase(Phases.Rescuing);
                break;
            case Phases.Rescuing:
                var drop = GetDropPoint(pickup);
                MoveTowardsPivot(ref drone, drop, age);
                lying = drone - behind;
                if (Vector3.DistanceSquared(drone, drop) < Arrived)
                    flight.SetPhase(Phases.Rescue);
                break;
            default:
                (flight.Item as IEntityDeltaHitPoints)?.DeltaHitPoints((flight.Item as IEntityHitPoints)?.MaxHitPoints ?? 0);
                flight.Item.RegisterRescueSource(null);
                return true;
        }
        flight.Drone.Position = drone;
        item.Position = lying;
        return false;
    }

    /// <summary>The place beside the building, on the side that the drone comes from.</summary>
    private Vector3 GetDropPoint(Vector3 from)
    {
        var way = from.XZ() - Position.XZ();
        if (way.Length() > DropRadius)
            way = way.Unit() * DropRadius;
        return new(Position.X + way.X, Position.Y, Position.Z + way.Y);
    }

    /// <summary>Moves a drone by one frame along an arc above the straight way.</summary>
    /// <param name="time">Seconds since the drone set out.</param>
    private static void MoveTowardsPivot(ref Vector3 position, Vector3 target, float time)
    {
        var frame = TimedEvent.ClockDelta;
        // The duration grows with the distance that is left.
        var distance = Vector2.Distance(position.XZ(), target.XZ());
        var duration = (distance < 0.01f ? 0 : MathF.Sqrt(distance)) + time;
        if (duration <= 0)
            return;
        // Takes the arc of the last frame away, which leaves the place on the straight way.
        position -= GetSwing(time - frame, duration);
        var share = Scalar.Clamp01(Easing.StatefulPowerInOut(duration).EvaluateT0T1(time - frame, time));
        position = Vector3.Lerp(position, target, share) + GetSwing(time, duration);
    }
}
