namespace Kelmora.Engine;

/// <summary>A scene on its way in or out. Its completion is told on the main thread, early in a frame.</summary>
public sealed class SceneOperation
{
    private Action<SceneOperation>? _completed;

    internal SceneOperation(Scene scene) => Scene = scene;

    public Scene Scene { get; }

    public bool IsDone { get; private set; }

    /// <summary>Told once; whoever joins after the end is told at once.</summary>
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
