using Kelmora.Foundation;

namespace Kelmora.Terrain;

/// <summary>A box, turned with its object, that people walk round while it is live.</summary>
public sealed class NavObstacle : Component
{
    // The least thickness, in metres: a thinner box would slip through between two cells.
    private const float LeastThickness = 1.6f;

    // An obstacle that sways by less than this, in metres, counts as not moved.
    private const float LeastMove = 0.05f;

    private static readonly List<NavObstacle> LiveObstacles = [];
    private static readonly List<NavObstacle> Stale = [];

    private Action? _onMoved;
    private bool _isStale;

    [Authored]
    public Vector3 Centre { get; set { field = value; MarkStale(); } }

    [Authored]
    public Vector3 Size { get; set { field = value; MarkStale(); } } = Vector3.One;

    /// <summary>True when the horde cannot pass it either, nor tear it down.</summary>
    [Authored]
    public bool StopsZombies
    {
        get;
        set
        {
            field = value;
            PeopleVersion++;
            HordeVersion++;
        }
    }

    internal static IReadOnlyList<NavObstacle> Live => LiveObstacles;

    /// <summary>Grows when anything has changed for people.</summary>
    internal static int PeopleVersion { get; private set; }

    /// <summary>Grows when anything has changed for the horde.</summary>
    internal static int HordeVersion { get; private set; }

    /// <summary>The outline of the box on the ground, as of the last <see cref="Settle"/>.</summary>
    internal Footprint Place { get; private set; }

    /// <summary>Finds out which of the obstacles that were touched have really moved.</summary>
    internal static void Settle()
    {
        foreach (var obstacle in Stale)
        {
            obstacle._isStale = false;
            var place = obstacle.GetFootprint();
            if (place.IsNear(obstacle.Place, LeastMove))
                continue;
            obstacle.Place = place;
            obstacle.Change();
        }
        Stale.Clear();
    }

    protected override void OnEnable()
    {
        LiveObstacles.Add(this);
        Transform.Moved += _onMoved ??= MarkStale;
        MarkStale();
        Change();
    }

    protected override void OnDisable()
    {
        LiveObstacles.Remove(this);
        Transform.Moved -= _onMoved;
        if (_isStale)
            Stale.Remove(this);
        _isStale = false;
        Change();
    }

    private void MarkStale()
    {
        if (_isStale || !IsLive)
            return;
        _isStale = true;
        Stale.Add(this);
    }

    private void Change()
    {
        PeopleVersion++;
        if (StopsZombies)
            HordeVersion++;
    }

    private Footprint GetFootprint()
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
        /// <summary>The distance from the middle of the rectangle to its corners.</summary>
        public float Reach => Half.Length();

        public bool IsNear(in Footprint other, float distance) =>
            Vector2.DistanceSquared(Centre, other.Centre) < distance * distance
            && Vector2.DistanceSquared(Half, other.Half) < distance * distance
            && Vector2.DistanceSquared(Forward, other.Forward) * Half.LengthSquared() < distance * distance;

        /// <summary>The distance from a place to the edge of the rectangle; negative inside.</summary>
        public float GetDistance(Vector2 place)
        {
            var offset = place - Centre;
            var local = new Vector2(MathF.Abs(offset.X * Forward.Y - offset.Y * Forward.X), MathF.Abs(Vector2.Dot(offset, Forward))) - Half;
            return Vector2.Max(local, default).Length() + MathF.Min(MathF.Max(local.X, local.Y), 0);
        }
    }
}
