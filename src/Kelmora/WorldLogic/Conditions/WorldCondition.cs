using Kelmora.Foundation;

namespace Kelmora.WorldLogic;

/// <summary>
/// A condition on the state of the world. Check it with <see cref="GetResult"/>, or listen to be notified when the
/// result may have changed. It follows the world only while it has listeners.
/// </summary>
/// <remarks>
/// For new conditions: implement <see cref="GetResult"/>. In <see cref="BindListener"/>, follow everything that can
/// change the result, and call <see cref="NotifyValueChanged"/> for each change. For a condition that can be null, use
/// <see cref="WorldConditionExt.IsMet"/>.
/// </remarks>
public abstract class WorldCondition : Asset
{
    private readonly List<Action<WorldCondition>> _onResultChanged = [];
    private readonly List<IListener> _listeners = [];

    public interface IListener
    {
        /// <summary>Called when the result may have changed.</summary>
        void NotifyValueChanged(WorldCondition condition);
    }

    public readonly record struct Result(bool Value)
    {
        public static readonly Result True = new(true);
        public static readonly Result False = new(false);

        public static implicit operator bool(Result result) => result.Value;
        public static implicit operator Result(bool value) => new(value);
    }

    /// <summary>Raised when the result may have changed.</summary>
    public event Action<WorldCondition> OnResultChanged
    {
        add => Register(_onResultChanged, value, true);
        remove => Register(_onResultChanged, value, false);
    }

    public bool HasListeners => _onResultChanged.Count + _listeners.Count > 0;

    protected static World? World => Game.Instance is { Play.World: { } world } ? world : null;

    public virtual Result GetResult(World world) => Result.False;

    public void RegisterOnValueChanged(IListener listener, bool enable) => Register(_listeners, listener, enable);

    protected void NotifyValueChanged()
    {
        WatcherList.Tell(_onResultChanged, this, static (callback, condition) => callback(condition));
        WatcherList.Tell(_listeners, this, static (listener, condition) => listener.NotifyValueChanged(condition));
    }

    /// <summary>Called when the first listener was added, or when the last one was removed.</summary>
    protected abstract void BindListener(bool enable);

    private void Register<T>(List<T> listeners, T listener, bool enable)
    {
        var before = HasListeners;
        listeners.AddRemove(listener, enable);
        if (HasListeners != before)
            BindListener(!before);
    }
}
