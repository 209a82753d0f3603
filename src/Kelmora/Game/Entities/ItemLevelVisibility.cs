using Kelmora.Foundation;

namespace Kelmora;

/// <summary>Shows the parts of a model that belong to the level of its entity. New parts drop into place.</summary>
public sealed class ItemLevelVisibility : Component, IOnEntityLevel, ISystemUpdatable
{
    private const float DropHeight = 2;
    private const float DropDuration = 0.5f;
    private const float DropStagger = 0.1f;

    public ConditionalVisibility[] Parts = [];

    private IEntityLevelable? _owner;
    private World? _boundWorld;

    /// <summary>A part of the model. It is visible at level n when bit n of the mask is set.</summary>
    public struct ConditionalVisibility
    {
        public uint LevelMask;
        public SceneObject Object;

        internal TimedEvent Visible;
        internal Vector3[]? RestPositions;
    }

    public IEntityLevelable? Owner => _owner;

    public void SetOwner(IEntityLevelable? owner)
    {
        _owner?.RegisterLevelListener(this, false, prewarm: true);
        _owner = owner;
        _owner?.RegisterLevelListener(this, true, prewarm: true);
    }

    public void NotifyLevel(IEntityLevelable item, int olevel, int nlevel)
    {
        if (_owner is IWorldItem owner)
            SetUpdating(owner.World);
    }

    public void SetUpdating(World? world)
    {
        if (ReferenceEquals(world, _boundWorld))
            return;
        _boundWorld?.RegisterUpdatable(this, false);
        _boundWorld = world;
        _boundWorld?.RegisterUpdatable(this, true);
    }

    public void Step(in WorldTime time)
    {
        var level = _owner?.Level ?? -1;
        var isDone = true;
        for (var i = 0; i < Parts.Length; i++)
            isDone &= Show(ref Parts[i], (Parts[i].LevelMask >> (level & 31) & 1) != 0);
        if (isDone)
            SetUpdating(null);
    }

    protected override void OnCreate() => SetOwner(GetAbove<IEntityLevelable>());

    protected override void OnDestroy()
    {
        // SetOwner notifies this component of a last change of level, for which it registers for updates again.
        SetOwner(null);
        SetUpdating(null);
    }

    /// <summary>Shows or hides a part. Returns true when the part no longer moves.</summary>
    private static bool Show(ref ConditionalVisibility part, bool isShown)
    {
        if (part.Object.Active != isShown)
        {
            part.Visible.Set(isShown);
            part.Object.Active = isShown;
        }
        if (!isShown)
            return true;

        var root = part.Object.Transform;
        var hasChildren = root.ChildCount > 0;
        part.RestPositions ??= GetRestPositions(root);
        var basis = hasChildren ? root : root.Parent;
        var up = basis?.DirectionToLocal(Vector3.UnitY) ?? Vector3.UnitY;
        var isDone = true;
        for (var i = 0; i < part.RestPositions.Length && i < Math.Max(1, root.ChildCount); i++)
        {
            var progress = Scalar.Clamp01((part.Visible.TimeSinceEvent - DropStagger * i) / DropDuration);
            var item = hasChildren ? root[i] : root;
            item.LocalPosition = part.RestPositions[i] + up * (DropHeight * (1 - progress * progress));
            isDone &= progress >= 1;
        }
        return isDone;
    }

    private static Vector3[] GetRestPositions(Transform root)
    {
        if (root.ChildCount == 0)
            return [root.LocalPosition];
        var positions = new Vector3[root.ChildCount];
        for (var i = 0; i < positions.Length; i++)
            positions[i] = root[i].LocalPosition;
        return positions;
    }
}
