/*
 * Keeps a list of flags in step with the tasks of the living soldiers, and draws them in runs of
 * instances. In each frame DrawFlags gathers the flags into Wanted, matches them with _markers,
 * and places each by GetMatrix. AppendTask adds nothing, so both collections stay empty and no run
 * is drawn. The matrices, vectors and properties are shared with the rings.
 */
using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Rendering;

// Flags where the squad is sent. Not used yet, because no order sets one.
public partial class SelectionMesh
{
    private const float LaterTargetSize = 0.6f;
    private const float DropHeight = 3;

    /// <summary>
    /// Working space for a single DrawFlags call, shared by all instances of the class and cleared
    /// at the start.
    /// </summary>
    private static readonly Dictionary<FlagKey, FlagMarker> Wanted = [];

    /// <summary>
    /// Kept between frames, so that a flag's BeginTime lasts and its animation can proceed.
    /// </summary>
    private readonly List<FlagMarker> _markers = [];
    private ModelData? _flagInstances;

    public enum FlagTypes : byte
    {
        New = 0,
        Existing = 1,
    }

    /// <summary>Identifies a flag. Flags of one team at the same place are the same.</summary>
    public readonly record struct FlagKey(Vector3 Position, int TeamId)
    {
        public bool Equals(FlagKey other) => Position.IsNear(other.Position) && TeamId == other.TeamId;
        public override int GetHashCode() =>
            Position.X.GetHashCode() ^ Position.Y.GetHashCode() << 2 ^ Position.Z.GetHashCode() >> 2 ^ TeamId;
    }

    public record struct FlagMarker(FlagTypes Type, bool IsFirstTarget, FlagKey Data, float BeginTime, float MinDistance)
    {
        public readonly float TimeSinceSelected => Clock.Time - BeginTime;
    }

    protected override void OnCreate() => _flagInstances = BuildMeshData(FlagMarkerTemplate);

    private void DrawFlags()
    {
        if (_flagInstances is null || Play is null)
            return;
        Wanted.Clear();
        foreach (var soldier in Play.Soldiers)
            if (soldier.IsAlive())
                AppendTask(Wanted, soldier.Task);
        // The index only advances when a marker is kept, because RemoveAt moves the next one into
        // its place.
        for (var i = 0; i < _markers.Count;)
        {
            // Taking each match out leaves only the flags without a marker in Wanted, and these
            // are added after the loop.
            if (Wanted.Remove(_markers[i].Data, out var wanted))
            {
                // Type and BeginTime stay, or the animation would start again. A flag that was
                // once a first target keeps its full size.
                _markers[i] = _markers[i] with { MinDistance = wanted.MinDistance, IsFirstTarget = _markers[i].IsFirstTarget | wanted.IsFirstTarget };
                i++;
            }
            else
            {
                _markers.RemoveAt(i);
            }
        }
        _markers.AddRange(Wanted.Values);

        matrices.Clear();
        foreach (var marker in _markers)
        {
            // Same layout as for the rings, but without a size, and with the team in place of the
            // slot. It must be written before the matrix is added, while the count is still this
            // flag's index.
            _instanceVectors[matrices.Count] = new(0, 0, Scalar.Clamp01(marker.TimeSinceSelected), marker.Data.TeamId);
            matrices.Add(GetMatrix(marker));
            if (matrices.Count == InstanceMaxCount)
                DrawFlagRun();
        }
        if (matrices.Count > 0)
            DrawFlagRun();
    }

    private void DrawFlagRun()
    {
        _properties ??= new();
        _properties.SetVectorArray(SizesId, _instanceVectors);
        DrawInstances(_flagInstances, matrices, _properties);
        matrices.Clear();
    }

    /// <summary>Adds nothing: orders show no flags. Flags for them would be added here.</summary>
    private static void AppendTask(Dictionary<FlagKey, FlagMarker> markers, Task? task) { }

    /// <summary>The matrix of a flag. A new flag drops and spins into place; one that was there before wobbles.</summary>
    private static Matrix GetMatrix(in FlagMarker marker)
    {
        // The factors on the right act on the mesh first: scale, then drop, then turn, then
        // position. The drop height is therefore not scaled.
        var matrix = Matrix.Moved(marker.Data.Position);
        var size = Scalar.Clamp01(marker.MinDistance) * (marker.IsFirstTarget ? 1 : LaterTargetSize);
        // The animation lasts half a second.
        var lerp = Scalar.Clamp01(2 * marker.TimeSinceSelected);
        if (lerp < 1 && marker.Type == FlagTypes.Existing)
        {
            size = Easing.PowerOut(0, size, 12, lerp);
            var left = 1 - lerp;
            // Swings from 90 degrees through about -27 at a third of the time, and comes to rest
            // at 0.
            matrix *= Matrix.Rotated(Turn.About(Vector3.UnitX, 90 * MathF.Cos(3 * MathF.PI * lerp) * left * left * left));
        }
        else if (lerp < 1)
        {
            // Spin and growth end after 0.35 s; the fall ends a little earlier, at 0.315 s.
            var settled = Scalar.Clamp01(lerp / 0.7f);
            size = Easing.PowerOut(0, size, 6, settled);
            matrix *= Matrix.Rotated(Turn.About(Vector3.UnitY, Easing.PowerOut(360, 0, 2, settled)));
            matrix *= Matrix.Moved(new(0, Easing.PowerIn(DropHeight, 0, 2, Scalar.Clamp01(settled / 0.9f)), 0));
        }
        return size == 1 ? matrix : matrix * Matrix.Scaled(new(size));
    }
}
