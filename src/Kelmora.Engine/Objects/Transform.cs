using System.Collections;

namespace Kelmora.Engine;

/// <summary>The placement of an object, its parent, and its children in order.</summary>
public class Transform : EngineObject, IEnumerable<Transform>
{
    private readonly List<Transform> _children = [];
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Matrix _localToWorld = Matrix.Identity;
    private Matrix _worldToLocal;
    private bool _isStale = true;
    private bool _isInverseStale = true;

    public SceneObject SceneObject { get; internal set; } = null!;

    public override string Name
    {
        get => SceneObject.Name;
        set => SceneObject.Name = value;
    }

    public Transform? Parent { get; private set; }

    public Transform Root
    {
        get
        {
            var root = this;
            while (root.Parent is { } parent)
                root = parent;
            return root;
        }
    }

    /// <summary>Raised after every change of the placement of this transform or one above it.</summary>
    public event Action? Moved;

    /// <summary>
    /// Set to true by every change of the placement of this transform or one above it. The code that watches it sets it
    /// back to false.
    /// </summary>
    public bool HasChanged { get; set; } = true;

    public virtual Vector3 LocalPosition
    {
        get => _localPosition;
        set { if (!SceneObject.IsDestroyed && _localPosition != value) { _localPosition = value; MarkMoved(); } }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set { if (!SceneObject.IsDestroyed && _localRotation != value) { _localRotation = value; MarkMoved(); } }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set { if (!SceneObject.IsDestroyed && _localScale != value) { _localScale = value; MarkMoved(); } }
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Parent.WorldToLocal.Point(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? _localRotation : Quaternion.Normalize(Parent.Rotation * _localRotation);
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    /// <summary>
    /// The scale in the world. It is exact unless a transform above is both turned and unevenly scaled.
    /// </summary>
    public Vector3 WorldScale => Parent is null ? _localScale : Parent.WorldScale * _localScale;

    public Vector3 Right => Rotation.Rotate(Vector3.UnitX);
    public Vector3 Up => Rotation.Rotate(Vector3.UnitY);
    public Vector3 Forward => Rotation.Rotate(Vector3.UnitZ);

    /// <summary>
    /// Rises each time <see cref="LocalToWorld"/> is computed anew, so that code that keeps results of the matrix can
    /// tell when they are outdated.
    /// </summary>
    internal int MatrixVersion { get; private set; }

    public virtual ref readonly Matrix LocalToWorld
    {
        get
        {
            if (_isStale)
            {
                var local = Matrix.Placed(_localPosition, _localRotation, _localScale);
                _localToWorld = Parent is null ? local : Parent.LocalToWorld * local;
                _isStale = false;
                _isInverseStale = true;
                MatrixVersion++;
            }
            return ref _localToWorld;
        }
    }

    public ref readonly Matrix WorldToLocal
    {
        get
        {
            ref readonly var forward = ref LocalToWorld;
            if (_isInverseStale)
            {
                _worldToLocal = forward.Inverse;
                _isInverseStale = false;
            }
            return ref _worldToLocal;
        }
    }

    public int ChildCount => _children.Count;
    public Transform this[int index] => _children[index];

    public int SiblingIndex
    {
        get => Parent is null ? SceneObject.OwnScene?.IndexOf(SceneObject) ?? 0 : Parent._children.IndexOf(this);
        set
        {
            if (SceneObject.IsDestroyed)
                return;
            if (Parent is null)
            {
                SceneObject.OwnScene?.Move(SceneObject, value);
                return;
            }
            var siblings = Parent._children;
            value = Math.Clamp(value, 0, siblings.Count - 1);
            if (ReferenceEquals(siblings[value], this))
                return;
            siblings.Remove(this);
            siblings.Insert(value, this);
            Parent.OnChildrenChanged();
        }
    }

    /// <summary>
    /// Moves this under another parent, or to the root of its scene; an object that is in no scene yet joins the active
    /// one. It keeps its local placement, or on request its placement in the world. Objects that wake or fall asleep by
    /// this do so before the method returns.
    /// </summary>
    public void SetParent(Transform? parent, bool keepWorldPlace = false)
    {
        if (SceneObject.IsDestroyed || ReferenceEquals(parent, Parent) && (parent is not null || SceneObject.OwnScene is not null))
            return;
        for (var above = parent; above is not null; above = above.Parent)
            if (ReferenceEquals(above, this))
                throw new InvalidOperationException($"{Name} cannot hang under itself.");

        var (position, rotation, scale) = keepWorldPlace ? (Position, Rotation, WorldScale) : default;
        var (scene, wasLive) = (SceneObject.Scene, SceneObject.IsLive);
        Detach();
        if (parent is null)
        {
            (scene ?? Scenes.Active).Attach(SceneObject);
        }
        else
        {
            Parent = parent;
            parent._children.Add(this);
            parent.OnChildrenChanged();
        }
        if (keepWorldPlace)
        {
            _localScale = parent is null ? scale : Within(parent.WorldScale, scale);
            Rotation = rotation;
            Position = position;
        }
        MarkMoved();
        OnParentChanged();
        Lifecycle.Refresh(SceneObject);
        if (wasLive && SceneObject.IsLive)
            Lifecycle.TellParentChanged(SceneObject);
        // A child of a destroyed parent is destroyed as well.
        if (parent is { SceneObject.IsDestroyed: true })
            SceneObject.Destroy();
    }

    public Vector3 PointToWorld(Vector3 local) => LocalToWorld.Point(local);
    public Vector3 PointToLocal(Vector3 world) => WorldToLocal.Point(world);

    /// <summary>Turns a direction into the world without changing its length.</summary>
    public Vector3 DirectionToWorld(Vector3 local) => Rotation.Rotate(local);
    public Vector3 DirectionToLocal(Vector3 world) => Quaternion.Inverse(Rotation).Rotate(world);

    /// <summary>Turns and scales a vector into the world.</summary>
    public Vector3 VectorToWorld(Vector3 local) => LocalToWorld.Direction(local);
    public Vector3 VectorToLocal(Vector3 world) => WorldToLocal.Direction(world);

    /// <summary>
    /// The transform at a path of names below this one, such as "Body/Head", or null. An empty path gives this one.
    /// </summary>
    public Transform? Find(ReadOnlySpan<char> path)
    {
        var at = this;
        while (!path.IsEmpty)
        {
            var slash = path.IndexOf('/');
            var name = slash < 0 ? path : path[..slash];
            path = slash < 0 ? default : path[(slash + 1)..];
            Transform? next = null;
            foreach (var child in at._children)
                if (name.SequenceEqual(child.Name))
                {
                    next = child;
                    break;
                }
            if (next is null)
                return null;
            at = next;
        }
        return at;
    }

    public List<Transform>.Enumerator GetEnumerator() => _children.GetEnumerator();
    IEnumerator<Transform> IEnumerable<Transform>.GetEnumerator() => _children.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => _children.GetEnumerator();

    /// <summary>Marks the matrices of this transform and all below it as outdated.</summary>
    protected void MarkMoved()
    {
        HasChanged = true;
        Moved?.Invoke();
        OnMoved();
        if (_isStale && _children.Count == 0)
            return;
        _isStale = true;
        foreach (var child in _children)
            child.MarkMoved();
    }

    /// <summary>
    /// Sets the position without marking anything as moved, for transforms that compute their own position.
    /// </summary>
    protected void Place(Vector3 localPosition) => _localPosition = localPosition;

    /// <summary>Called when the placement of this transform or one above it has changed.</summary>
    protected virtual void OnMoved() { }

    /// <summary>Called when the object has woken or fallen asleep, before its components are told.</summary>
    protected internal virtual void OnLiveChanged() { }

    protected internal virtual void OnComponentAdded(Component component) { }
    protected virtual void OnParentChanged() { }
    protected virtual void OnChildrenChanged() { }

    /// <summary>Copies the authored placement of a transform of the same class.</summary>
    internal virtual void CopyPlacement(Transform source)
    {
        LocalPosition = source.LocalPosition;
        LocalRotation = source.LocalRotation;
        LocalScale = source.LocalScale;
    }

    /// <summary>
    /// The local scale that has the wanted scale in the world, below a parent with scale <paramref name="above"/>. On
    /// an axis where the parent's scale is 0, the wanted scale itself is returned.
    /// </summary>
    private static Vector3 Within(Vector3 above, Vector3 scale) => new(
        above.X == 0 ? scale.X : scale.X / above.X,
        above.Y == 0 ? scale.Y : scale.Y / above.Y,
        above.Z == 0 ? scale.Z : scale.Z / above.Z);

    internal void Detach()
    {
        if (Parent is { } old)
        {
            old._children.Remove(this);
            Parent = null;
            old.OnChildrenChanged();
        }
        else
        {
            SceneObject.OwnScene?.Release(SceneObject);
        }
    }
}
