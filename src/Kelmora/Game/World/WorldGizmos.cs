using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Missions;
using Kelmora.Terrain;
using Kelmora.Zombies;

namespace Kelmora;

/// <summary>
/// Draws debug lines for developers. In debug mode, F2 shows where units can walk around the middle of the view, F3 the
/// targets of the zombies there, and F4 everything that was placed in the world and is invisible. F4 also writes into
/// the log at which place the view looks.
/// </summary>
public sealed partial class WorldGizmos : Component
{
    private const float Reach = 30;
    private const float Step = 1.5f;
    private const float Height = 0.3f;

    private static readonly Vector3 HalfMark = new(0.4f, 0, 0);

    [NotAuthored] public bool ShowWays;
    [NotAuthored] public bool ShowHorde;
    [NotAuthored] public bool ShowPlaces;

    protected override void OnAfterFrame()
    {
        if (!Game.IsDebugMode)
            return;
        if (!InputState.Device.IsTextInputActive)
        {
            ShowWays ^= InputState.WentDown(Key.F2);
            ShowHorde ^= InputState.WentDown(Key.F3);
            if (InputState.WentDown(Key.F4))
            {
                ShowPlaces = !ShowPlaces;
                LogPlaceInView();
            }
        }
        if ((ShowWays || ShowHorde || ShowPlaces) && Get<World>() is { Play.Camera: { } view } world)
        {
            var middle = view.Camera.ProjectViewportToWorld(new(0.5f), Vector3.UnitY, 0);
            if (ShowWays && world.Navigation is { } surface)
                DrawWays(surface, middle);
            if (ShowHorde)
                DrawHorde(world, middle);
            if (ShowPlaces)
                DrawPlaces(world);
        }
    }

    /// <summary>
    /// Writes down the coordinates of the ground in the middle of the view, as scenes and scripts name places.
    /// </summary>
    private void LogPlaceInView()
    {
        if (Get<World>() is { Play.Camera: { } view } world && world.Raycast(view.Camera.ViewportRay(new(0.5f)), out var hit))
            Log.Message($"The view looks at {hit.Position.X:0}, {hit.Position.Z:0}");
    }

    /// <summary>
    /// Marks the ground: green where people and zombies can walk, yellow where only people can, red where neither can.
    /// </summary>
    private static void DrawWays(NavSurface surface, Vector3 middle)
    {
        for (var x = -Reach; x <= Reach; x += Step)
            for (var z = -Reach; z <= Reach; z += Step)
            {
                var place = surface.OnGround(middle + new Vector3(x, 0, z));
                var isForPeople = surface.IsWalkable(place, NavAgent.Human);
                Gizmos.Color = !isForPeople ? Palette.Blocked : surface.IsWalkable(place, NavAgent.Zombie) ? Palette.Free : Palette.Narrow;
                place.Y += Height;
                Gizmos.Line(place - HalfMark, place + HalfMark);
            }
    }

    /// <summary>
    /// Draws a line from each zombie to its target, or a short line in the direction in which it is heading.
    /// </summary>
    private static void DrawHorde(World world, Vector3 middle)
    {
        if (world.ZombieSystem is not { } horde)
            return;
        foreach (ref readonly var zombie in horde.Zombies.AsSpan())
        {
            if (zombie.IsFree || Vector2.DistanceSquared(zombie.Position.XZ(), middle.XZ()) > Reach * Reach)
                continue;
            var from = zombie.Position + Vector3.UnitY;
            var hasTarget = horde.ZombieTargetSystem!.Targets.TryGetValue(zombie.TargetId, out var target);
            Gizmos.Color = hasTarget ? Palette.Blocked : Palette.Free;
            Gizmos.Line(from, hasTarget ? target.Location : from + new Vector3(zombie.Forward.X, 0, zombie.Forward.Y));
        }
    }

    private static class Palette
    {
        public static readonly Color Free = new(0.4f, 0.9f, 0.4f);
        public static readonly Color Narrow = new(0.95f, 0.8f, 0.3f);
        public static readonly Color Blocked = new(0.95f, 0.35f, 0.3f);
        private static readonly Color View = new(0.35f, 0.65f, 1), Scene = new(0.8f, 0.45f, 1), Lure = new(1, 0.5f, 0.75f);

        /// <summary>The colour for a kind of thing. White is for areas that a base or a mission uses.</summary>
        public static Color Of(Component thing) => thing switch
        {
            ZoneRegion => Free,
            CameraPolygon => View,
            PolygonSceneLoader => Scene,
            ZombiePathing => Narrow,
            ZC_Lure => Lure,
            ZC_Spawner => Blocked,
            _ => Color.White,
        };
    }
}
