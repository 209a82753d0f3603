using Kelmora.Foundation;

namespace Kelmora.WorldLogic;

/// <summary>A number about the world. Like a condition it follows what it counts only while somebody listens.</summary>
public abstract class WorldValue : Asset
{
    private readonly List<Action<WorldValue>> _onValueChanged = [];

    /// <summary>The number may be another one now.</summary>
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

    /// <summary>The first listener came, or the last one left.</summary>
    protected abstract void BindListener(bool enable);
}
