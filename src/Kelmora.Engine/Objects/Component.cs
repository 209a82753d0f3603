using System.Threading;

namespace Kelmora.Engine;

/// <summary>
/// A piece of behaviour or data that stays on one <see cref="SceneObject"/> for life. Its callbacks come in this order:
/// OnCreate once, when the object is live for the first time; OnEnable; OnFirstFrame; OnFrame and OnAfterFrame in each
/// frame (a component that is added during a frame may get only OnAfterFrame in it); OnDisable; OnDestroy. Methods of a
/// component that is switched off can still be called.
/// </summary>
public abstract class Component : EngineObject
{
    private bool _enabled = true;

    internal readonly ComponentType Type;
    internal bool IsCreated;
    internal bool IsRunning;
    internal bool HadFirstFrame;
    internal long CreationNumber;
    internal int FrameSlot = -1;
    internal int AfterFrameSlot = -1;
    private CancellationTokenSource? _life;

    protected Component() => Type = ComponentType.Of(GetType());

    public SceneObject SceneObject { get; internal set; } = null!;

    public Transform Transform => SceneObject.Transform;

    public override string Name
    {
        get => SceneObject?.Name ?? "";
        set => SceneObject.Name = value;
    }

    /// <summary>Whether this component itself is switched on; its object may still be off.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value || IsDestroyed)
                return;
            _enabled = value;
            // Before OnCreate, the object is still waking and will enable this component itself.
            if (IsCreated && SceneObject.IsLive)
                Lifecycle.Refresh(this);
        }
    }

    /// <summary>True when the component is switched on and its object is live.</summary>
    public bool IsLive => _enabled && !IsDestroyed && SceneObject is { IsLive: true };

    /// <summary>
    /// Cancelled when the component is destroyed. An await goes on even after its component was destroyed, unless it
    /// uses this token: <c>await work.WaitAsync(Life)</c>.
    /// </summary>
    protected CancellationToken Life
    {
        get
        {
            if (_life is null)
            {
                _life = new CancellationTokenSource();
                if (IsDestroyed)
                    _life.Cancel();
            }
            return _life.Token;
        }
    }

    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }
    protected virtual void OnFirstFrame() { }
    protected virtual void OnFrame() { }
    protected virtual void OnAfterFrame() { }
    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }

    /// <summary>
    /// Called when this component's object, or one above it, has got another parent while the component was live.
    /// </summary>
    protected virtual void OnParentChanged() { }

    /// <summary>Called when the application has gained or lost the focus.</summary>
    protected virtual void OnFocus(bool focused) { }

    /// <summary>Called when the application ends after this frame. OnFocus(false) was called before.</summary>
    protected virtual void OnQuit() { }

    /// <summary>The first component of a class or interface on this object, or null.</summary>
    public T? Get<T>() where T : class => SceneObject.Get<T>();

    /// <summary>
    /// The first component of a class or interface on this object or, if it has none, on the nearest object above that
    /// has one.
    /// </summary>
    public T? GetAbove<T>() where T : class => SceneObject.GetAbove<T>();

    /// <summary>
    /// Adds all components of a class or interface on this object and below, depth first, to the caller's list.
    /// </summary>
    public void GetBelow<T>(List<T> results, bool includeOff = false) where T : class => SceneObject.GetBelow(results, includeOff);

    /// <summary>
    /// Runs a routine over several frames. It ends, with its clean-up, when the object is switched off or destroyed.
    /// </summary>
    public Routine Run(IEnumerator<Wait> steps) => Routine.Start(SceneObject, steps);

    /// <summary>
    /// Destroys this component, not its object. It counts as destroyed at once, and leaves the object at the end of the
    /// frame.
    /// </summary>
    public void Destroy() => Lifecycle.Destroy(this);

    internal void CallCreate() => OnCreate();
    internal void CallEnable() => OnEnable();
    internal void CallFirstFrame() => OnFirstFrame();
    internal void CallFrame() => OnFrame();
    internal void CallAfterFrame() => OnAfterFrame();
    internal void CallDisable() => OnDisable();
    internal void CallDestroy() => OnDestroy();
    internal void CallParentChanged() => OnParentChanged();
    internal void CallFocus(bool focused) => OnFocus(focused);
    internal void CallQuit() => OnQuit();

    internal void EndLife()
    {
        try { _life?.Cancel(); }
        catch (AggregateException error) { Log.Exception(error, this); }
    }

    /// <summary>Takes over whether a source is switched on, without any callback.</summary>
    internal void CopySwitch(Component source) => _enabled = source._enabled;
}
