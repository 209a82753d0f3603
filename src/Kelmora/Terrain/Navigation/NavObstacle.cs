using Kelmora.Foundation;

namespace Kelmora.Terrain;

/// <summary>A box, turned with its object, that people walk round while it is live.</summary>
public sealed class NavObstacle : Component
{
    // Thinner ones would slip through between two cells.
    private const float LeastThickness = 1.6f;

    private static readonly List<NavObstacle> LiveObstacles = [];

    private Action? _onMoved;

    [Authored]
    public Vector3 Centre { get; set { field = value; Version++; } }

    [Authored]
    public Vector3 Size { get; set { field = value; Version++; } } = Vector3.One;

    /// <summary>The horde cannot pass it either, nor tear it down.</summary>
    [Authored]
    public bool StopsZombies { get; set { field = value; Version++; } }

    internal static IReadOnlyList<NavObstacle> Live => LiveObstacles;

    /// <summary>Moves on with every change of any of them.</summary>
    internal static int Version { get; private set; }

    protected override void OnEnable()
    {
        LiveObstacles.Add(this);
        Transform.Moved += _onMoved ??= static () => Version++;
        Version++;
    }

    protected override void OnDisable()
    {
        LiveObstacles.Remove(this);
        Transform.Moved -= _onMoved;
        Version++;
    }

    /// <summary>Its outline on the ground.</summary>
    internal Footprint GetFootprint()
    {
        ref readonly var matrix = ref Transform.LocalToWorld;
        Vector2 right = matrix.AxisX.XZ(), forward = matrix.AxisZ.XZ();
        var half = new Vector2(
            MathF.Max(MathF.Abs(Size.X) * right.Length(), LeastThickness),
            MathF.Max(MathF.Abs(Size.Z) * forward.Length(), LeastThickness)) * 0.5f;
        var axis = forward.Unit();
        return new(matrix.Point(Centre).XZ(), axis == default ? Vector2.UnitY : axis, half);
    }

    /// <summary>A turned rectangle on the ground.</summary>
    internal readonly record struct Footprint(Vector2 Centre, Vector2 Forward, Vector2 Half)
    {
        /// <summary>From its middle to its farthest corner.</summary>
        public float Reach => Half.Length();

        /// <summary>To its edge; negative inside.</summary>
        public float GetDistance(Vector2 place)
        {
            var offset = place - Centre;
            var local = new Vector2(MathF.Abs(offset.X * Forward.Y - offset.Y * Forward.X), MathF.Abs(Vector2.Dot(offset, Forward))) - Half;
            return Vector2.Max(local, default).Length() + MathF.Min(MathF.Max(local.X, local.Y), 0);
        }
    }
}
