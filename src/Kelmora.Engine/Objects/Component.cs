using System.Threading;

namespace Kelmora.Engine;

/// <summary>
/// A piece of behaviour or data on one <see cref="SceneObject"/>, for life. Callbacks come in this order:
/// OnCreate once, the first time the object is live; OnEnable; OnFirstFrame; OnFrame and OnAfterFrame each
/// frame, of which the one in which it comes may have OnAfterFrame alone; OnDisable; OnDestroy. Methods of a
/// component that is switched off still work.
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

    /// <summary>The component's own switch.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value || IsDestroyed)
                return;
            _enabled = value;
            // Before its creation the object is still waking, and will come to this component by itself.
            if (IsCreated && SceneObject.IsLive)
                Lifecycle.Refresh(this);
        }
    }

    /// <summary>Switched on, on an object that is live.</summary>
    public bool IsLive => _enabled && !IsDestroyed && SceneObject is { IsLive: true };

    /// <summary>
    /// Cancelled when the component is destroyed. Waiting code goes on whatever happens to its owner, unless it waits
    /// with this: <c>await work.WaitAsync(Life)</c>.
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

    /// <summary>While it was live, its object, or one above, was hung under another.</summary>
    protected virtual void OnParentChanged() { }

    /// <summary>The application gained or lost the focus.</summary>
    protected virtual void OnFocus(bool focused) { }

    /// <summary>The application ends after this frame; the focus was lost before.</summary>
    protected virtual void OnQuit() { }

    /// <summary>The first component of a class or interface on this object.</summary>
    public T? Get<T>() where T : class => SceneObject.Get<T>();

    /// <summary>The nearest one on this object or above.</summary>
    public T? GetAbove<T>() where T : class => SceneObject.GetAbove<T>();

    /// <summary>All on this object and below, depth first, into the caller's list.</summary>
    public void GetBelow<T>(List<T> results, bool includeOff = false) where T : class => SceneObject.GetBelow(results, includeOff);

    /// <summary>Runs steps over several frames; they end, with their clean-up, when the object is switched off or destroyed.</summary>
    public Routine Run(IEnumerator<Wait> steps) => Routine.Start(SceneObject, steps);

    /// <summary>Removes this component alone. Gone for everybody at once; it leaves its object at the end of the frame.</summary>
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

    /// <summary>Takes over the switch of a source without waking anything.</summary>
    internal void CopySwitch(Component source) => _enabled = source._enabled;
}
