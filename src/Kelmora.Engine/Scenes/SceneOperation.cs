namespace Kelmora.Engine;

/// <summary>
/// The loading or unloading of a scene. Its completion is reported on the main thread, early in a frame.
/// </summary>
public sealed class SceneOperation
{
    private Action<SceneOperation>? _completed;

    internal SceneOperation(Scene scene) => Scene = scene;

    public Scene Scene { get; }

    public bool IsDone { get; private set; }

    /// <summary>Raised once, at the end. A listener that is added after the end is called at once.</summary>
    public event Action<SceneOperation> Completed
    {
        add { if (IsDone) value(this); else _completed += value; }
        remove => _completed -= value;
    }

    internal void Complete()
    {
        IsDone = true;
        var completed = _completed;
        _completed = null;
        completed.Each(call => call(this));
    }
}
