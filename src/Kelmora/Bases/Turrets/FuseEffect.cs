using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Rendering;

namespace Kelmora.Bases;

/// <summary>
/// Lets the parts of old turrets fly to their places in the new one, the lowest first, each turning once on its way. Parts
/// without a place in the new one shrink away.
/// </summary>
public sealed partial class FuseEffect : Component
{
    private const float UsualDuration = 0.6f;
    private const float UsualSpread = 2;
    private const float ShrinkDuration = 0.25f;
    private const int WrongMesh = 1000;
    private const int WrongMaterial = 1000;
    private const float CostOfDistance = 10;

    public float Duration = UsualDuration;

    /// <summary>Seconds between the first part to leave and the last.</summary>
    public float BeginPhase = 0.1f;

    /// <summary>Seconds between the first part to land and the last.</summary>
    public float EndPhase = 0.2f;

    /// <summary>How far the parts fly to the side at half-way.</summary>
    public Vector3 Swing;

    /// <summary>How far the parts fly outward at half-way.</summary>
    public float Spread;

    public AudioClipBundle? FuseBegin;
    public AudioClipBundle? FuseTick;
    public ImpactEffect? FuseBeginEffect;
    public ImpactEffect? FuseEndEffect;

    private readonly List<Item> _sourceItems = [];
    private readonly List<Item> _targetItems = [];
    private TimedEvent _beginTime;

    private record struct Item(FuseEffectModel.Item SourceItem, Transform? Pivot, TransformData InitialTransform, int Counterpart, bool IsStatic)
    {
        public readonly Vector3 Centre => InitialTransform.TransformPoint(SourceItem.Mesh.Bounds.Center);
    }

    public bool IsActive => _beginTime.IsSet;
    public bool IsComplete => _beginTime.TimeSinceEvent > Duration;

    public void Prime()
    {
        Duration = UsualDuration;
        Swing = default;
        Spread = UsualSpread;
        End();
    }

    public void AppendSourceParts(Transform root, FuseEffectModel? model) => AddItems(_sourceItems, root, model);
    public void AppendTargetParts(Transform root, FuseEffectModel? model) => AddItems(_targetItems, root, model);

    public void Begin()
    {
        Enabled = true;
        _beginTime.Set();
        var centre = Pair();
        _sourceItems.Sort(CompareHeights);
        FuseBegin.PlayOrNull();
        FuseBeginEffect?.InvokeAt(centre, 1);
    }

    public void End()
    {
        if (FuseEndEffect is not null && _targetItems.Count > 0)
        {
            var sum = Vector3.Zero;
            foreach (var item in _targetItems)
                sum += item.InitialTransform.Position;
            FuseEndEffect.InvokeAt(sum / _targetItems.Count, 1);
        }
        _sourceItems.Clear();
        _targetItems.Clear();
        _beginTime.Clear();
        Enabled = false;
    }

    public static TransformData ReframeTransform(TransformData data, Bounds source, Bounds target) =>
        data with { Scale = data.Scale * Divide(target.Size, source.Size) };

    /// <summary>Divides each component; 1 where the divisor is 0.</summary>
    public static Vector3 Divide(Vector3 vector, Vector3 scale) => new(
        scale.X == 0 ? 1 : vector.X / scale.X, scale.Y == 0 ? 1 : vector.Y / scale.Y, scale.Z == 0 ? 1 : vector.Z / scale.Z);

    protected override void OnFrame()
    {
        if (!IsActive)
        {
            Enabled = false;
            return;
        }
        FollowTargets();
        var group = GetGroupCentre();
        var time = _beginTime.TimeSinceEvent;
        for (var i = 0; i < _sourceItems.Count; i++)
            if (_sourceItems[i].Counterpart < 0)
                DrawLeftover(_sourceItems[i], time);
            else
                DrawFlight(_sourceItems[i], i, time, group);
        if (IsComplete)
            End();
    }

    private void AddItems(List<Item> items, Transform root, FuseEffectModel? model)
    {
        if (model is null)
            return;
        if (model.DurationOverride != -1)
            Duration = model.DurationOverride;
        if (model.SpreadOverride != -1)
            Spread = model.SpreadOverride;
        if (model.SwingOverride.LengthSquared() >= 1e-10f)
            Swing = model.SwingOverride;
        foreach (var part in model.Items)
            if (root.Find(part.TransformPath) is { } node && IsShown(node, root))
                items.Add(new(part, node, new(node.LocalToWorld * part.LocalTransform), -1, model.IsStatic));
    }

    /// <summary>Pairs each part with a similar part of the new turret. Returns the middle of the old parts.</summary>
    private Vector3 Pair()
    {
        var middle = Vector3.Zero;
        foreach (var item in _sourceItems)
            middle += item.InitialTransform.Position / _sourceItems.Count;
        if (_sourceItems.Count == 0 || _targetItems.Count == 0)
            return middle;
        var size = Math.Max(_sourceItems.Count, _targetItems.Count);
        var costs = new int[size, size];
        for (var i = 0; i < _sourceItems.Count; i++)
            for (var j = 0; j < _targetItems.Count; j++)
                costs[i, j] = GetCost(_sourceItems[i], _targetItems[j]);
        var columns = Assignment.Solve(costs);
        for (var i = 0; i < _sourceItems.Count; i++)
            if (columns[i] < _targetItems.Count)
                _sourceItems[i] = _sourceItems[i] with { Counterpart = columns[i] };
        return middle;
    }

    private static int GetCost(in Item source, in Item target)
    {
        var distance = CostOfDistance * Vector3.DistanceSquared(source.InitialTransform.Position, target.InitialTransform.Position);
        return (ReferenceEquals(source.SourceItem.Mesh, target.SourceItem.Mesh) ? 0 : WrongMesh)
            + (ReferenceEquals(source.SourceItem.Material, target.SourceItem.Material) ? 0 : WrongMaterial)
            - (distance < int.MaxValue / 2 ? (int)distance : int.MaxValue / 2);
    }

    private int CompareHeights(Item a, Item b) => a.Counterpart < 0 || b.Counterpart < 0
        ? (a.Counterpart < 0).CompareTo(b.Counterpart < 0)
        : _targetItems[a.Counterpart].Centre.Y.CompareTo(_targetItems[b.Counterpart].Centre.Y);

    private void FollowTargets()
    {
        for (var i = 0; i < _targetItems.Count; i++)
            if (_targetItems[i] is { Pivot: { } pivot } item && pivot.IsAlive())
                _targetItems[i] = item with { InitialTransform = new(pivot.LocalToWorld * item.SourceItem.LocalTransform) };
    }

    private Vector3 GetGroupCentre()
    {
        var (sum, count) = (Vector3.Zero, 0);
        foreach (var item in _sourceItems)
            if (item.Counterpart >= 0)
                (sum, count) = (sum + item.Centre, count + 1);
        return count == 0 ? default : sum / count;
    }

    private static void DrawLeftover(in Item item, float time)
    {
        var gone = MathF.Pow(Scalar.Clamp01(time / ShrinkDuration), 4);
        DrawPart(item.SourceItem, item.Centre, item.InitialTransform.Rotation, item.InitialTransform.Scale * (1 - gone));
    }

    private void DrawFlight(in Item item, int index, float time, Vector3 group)
    {
        var counterpart = _targetItems[item.Counterpart];
        var (from, to) = (item.InitialTransform, counterpart.InitialTransform);
        var centre = item.Centre;
        var part = item.SourceItem;

        var order = Scalar.Clamp01(index / (float)Math.Max(_sourceItems.Count - 1, 1));
        var start = order * BeginPhase;
        var end = Duration - EndPhase + order * EndPhase;
        var way = start == end ? 0 : Scalar.Clamp01((time - start) / (end - start));
        if (time - end > 0 && time - end <= Clock.FrameTime)
            FuseTick.PlayOrNull();

        var goal = counterpart.Centre;
        var axis = new Vector3(centre.X - group.X, MathF.Abs(centre.Y - group.Y + 0.5f) + 0.05f, centre.Z - group.Z).Unit();
        var spin = Turn.About(axis, Scalar.SmoothStep(0, 1, way) * 360);
        var other = counterpart.SourceItem;
        if (counterpart.IsStatic)
        {
            // The new turret exists already, so the part shrinks into it.
            to = to with { Scale = default };
        }
        else if (way > 0.5f)
        {
            // At half-way, the part takes the shape of its counterpart, at the same size as before.
            if (!ReferenceEquals(part.Mesh, other.Mesh))
                from = ReframeTransform(from, other.Mesh.Bounds, part.Mesh.Bounds);
            part = other;
        }
        if (!ReferenceEquals(part.Mesh, other.Mesh))
            to = ReframeTransform(to, part.Mesh.Bounds, other.Mesh.Bounds);
        var bulge = 4 * way * (1 - way);
        DrawPart(part, centre + (goal - centre) * way + axis * (bulge * Spread) + Swing * bulge,
            spin * Quaternion.Slerp(from.Rotation, to.Rotation, way), from.Scale + (to.Scale - from.Scale) * way);
    }

    /// <summary>Draws a part, turned and scaled about the middle of its mesh.</summary>
    private static void DrawPart(in FuseEffectModel.Item part, Vector3 centre, Quaternion rotation, Vector3 scale)
    {
        if (scale.X > 0)
            Draw.Mesh(part.Mesh, part.SubMeshId, part.Material,
                Matrix.Placed(centre - rotation.Rotate(scale * part.Mesh.Bounds.Center), rotation, scale));
    }

    private static bool IsShown(Transform node, Transform root)
    {
        for (var at = node; at is not null && !ReferenceEquals(at, root); at = at.Parent)
            if (!at.SceneObject.Active)
                return false;
        return true;
    }
}
