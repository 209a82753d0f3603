using Kelmora.Foundation;

namespace Kelmora.WorldLogic;

/// <summary>A number about the state of the world. It follows the world only while it has listeners.</summary>
public abstract class WorldValue : Asset
{
    private readonly List<Action<WorldValue>> _onValueChanged = [];

    /// <summary>Raised when the number may have changed.</summary>
    public event Action<WorldValue> OnValueChanged
    {
        add
        {
            if (_onValueChanged.Count == 0)
                BindListener(true);
            _onValueChanged.Add(value);
        }
        remove
        {
            if (_onValueChanged.Remove(value) && _onValueChanged.Count == 0)
                BindListener(false);
        }
    }

    public bool HasListeners => _onValueChanged.Count > 0;

    protected static World? World => Game.Instance is { Play.World: { } world } ? world : null;

    public int GetValue() => ComputeValue();

    public virtual int ComputeValue() => 0;

    protected void NotifyValueChanged() => WatcherList.Tell(_onValueChanged, this, static (callback, value) => callback(value));

    /// <summary>Called when the first listener is added, or when the last one was removed.</summary>
    protected abstract void BindListener(bool enable);
}
