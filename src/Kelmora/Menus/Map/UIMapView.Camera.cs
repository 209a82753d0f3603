/*
 * Computes the camera that shows the known land inside the map's window, and the ground point that
 * the camera glides over when the map opens or closes. On opening, SetActive stores the result of
 * FindKnownArea in _validArea, and GetCamera derives height and position from that area and the
 * present layout of the canvas. In these rectangles X is world X and Y is world Z.
 */
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Menus;

// The camera of the map, which looks straight down on the part of the land that the player knows.
public partial class UIMapView
{
    private const float GlideDuration = 1;
    private const float GlideInPower = 2;
    private const float GlideOutPower = 4;

    private const float FieldOfView = 45;
    private const float NearPlane = 20;
    private const float Underground = 20;

    private const float AroundSquad = 20;
    private const float AroundBase = 30;
    private const float AroundMission = 20;
    private const float AroundDiscovered = 20;
    private const int SamplesAcross = 16;
    private const float UnitsOfSight = 20;

    private static readonly Vector2 Middle = new(0.5f);
    private static readonly Quaternion Down = Turn.Euler(90, 0, 0);

    /// <summary>
    /// Measured when the map opens and then left alone, so the view doesn't shift while the squad
    /// walks or discovers more land.
    /// </summary>
    private Rect _validArea;

    public CameraData GetCamera()
    {
        if (Play?.Camera is not { Camera: { } lens } || Canvas is not { } canvas || Map?.Map is not { } window)
            return default;
        var tangent = MathF.Tan(FieldOfView / 2 * Scalar.ToRadians);
        var screen = canvas.Outermost.RectTransform;
        var size = screen.Rect.Size;
        var frame = window.RectIn(screen);
        // A camera at height h sees 2 * h * tangent of ground over the full screen height; each
        // line solves this for the share that the window takes up. The larger height wins, so that
        // width and depth both fit. With a tangent of 0.414, 100 units of land in a window of half
        // the screen height need 0.5 * 100 / (0.414 * 0.5), about 241.
        var height = 0.5f * MathF.Max(
            _validArea.Width * size.Y / (tangent * frame.Width),
            _validArea.Height * size.Y / (tangent * frame.Height));
        var middle = frame.Center - screen.Rect.Center;
        return new CameraData(lens)
        {
            Position = new(
                _validArea.Center.X + 2 * height * tangent * middle.X / size.X, height,
                _validArea.Center.Y - 2 * height * tangent * middle.Y / size.Y),
            Rotation = Down,
            FOV = FieldOfView,
            Near = NearPlane,
            // The far plane lies below the ground, so that the sea bed is drawn as well.
            Far = height + Underground,
        };
    }

    private static CameraTransition_FocalPoint GlideOver(Vector3 point) =>
        new() { FocalPoint = point, Duration = GlideDuration, InPower = GlideInPower, OutPower = GlideOutPower };

    /// <summary>The place on the ground that the present or the next view looks at.</summary>
    private Vector3 FindViewedGround()
    {
        if (CameraManager.FindMainCamera() is not { } main)
            return default;
        // The view mode picks the camera first; the main camera serves only when the mode has no
        // usable camera of its own.
        var view = PlayUI switch
        {
            { ViewMode: UIPlay.ViewModes.Explore, Play.Camera.Camera: { } lens } => new CameraData(lens),
            { ViewMode: UIPlay.ViewModes.Base, ActiveSegment: { } segment } when segment.GetActiveCamera() is { } shown => shown.GetCamera(),
            _ => new CameraData(main),
        };
        return view.ViewportPointToRay(Middle, main.Aspect).ProjectTo(Vector3.UnitY, 0);
    }

    private Rect FindKnownArea()
    {
        // The corners start reversed, so that the first place replaces both: a squad at (100, 50)
        // gives (80, 30) to (120, 70).
        var (low, high) = (new Vector2(400), new Vector2(-100));
        if (World is not { } world)
            return Rect.FromMinMax(low, high);
        if (world.Squad is { } squad)
            Include(squad.GetPosition().XZ(), AroundSquad);
        foreach (var segment in world.BaseSegmentSystem?.ActiveSegments ?? [])
            Include(segment.Position.XZ(), AroundBase);
        foreach (var mission in world.MissionSystemV2?.ActiveMissions ?? [])
            if (mission is { IsValid: true, Mission.IsExploreMission: true })
                Include(mission.Position.XZ(), AroundMission);
        IncludeDiscovered(world);
        // The margins can reach beyond the edge of the terrain, so the area is cut back to it.
        if (world.TerrainSystem is not null)
            (low, high) = (Vector2.Max(low, Vector2.Zero), Vector2.Min(high, world.Size));
        return Rect.FromMinMax(low, high);

        void Include(Vector2 place, float around)
        {
            low = Vector2.Min(low, place - new Vector2(around));
            high = Vector2.Max(high, place + new Vector2(around));
        }

        void IncludeDiscovered(World world)
        {
            if (world.LOSSystem is not { } sight)
                return;
            var size = sight.Size.Size;
            for (var y = 0; y < SamplesAcross; y++)
                for (var x = 0; x < SamplesAcross; x++)
                {
                    // Takes the middle of each of 16 by 16 equal blocks, which keeps the cell
                    // inside the grid: with 256 cells across, the samples run from 8 to 248. A
                    // discovered patch between the samples doesn't widen the area.
                    var cell = new Int2(size.X * (2 * x + 1) / (2 * SamplesAcross), size.Y * (2 * y + 1) / (2 * SamplesAcross));
                    if (!sight.GetLOSAt(0, cell).IsDiscovered)
                        continue;
                    var place = sight.CellToWorldG(cell);
                    Include(new Vector2(place.X, place.Y) / UnitsOfSight, AroundDiscovered);
                }
        }
    }
}
