using Kelmora.Foundation;

namespace Kelmora.WorldLogic;

/// <summary>
/// A question about the world that can be answered yes or no. Ask it with <see cref="GetResult"/>, or listen for when to ask
/// again: it follows what it depends on only while somebody listens.
/// </summary>
/// <remarks>
/// When you write one: derive, answer, and in <see cref="BindListener"/> follow whatever changes the answer, calling
/// <see cref="NotifyValueChanged"/> each time. Who may have none asks <see cref="WorldConditionExt.IsMet"/>.
/// </remarks>
public abstract class WorldCondition : Asset
{
    private readonly List<Action<WorldCondition>> _onResultChanged = [];
    private readonly List<IListener> _listeners = [];

    public interface IListener
    {
        /// <summary>The answer may be another one now.</summary>
        void NotifyValueChanged(WorldCondition condition);
    }

    public readonly record struct Result(bool Value)
    {
        public static readonly Result True = new(true);
        public static readonly Result False = new(false);

        public static implicit operator bool(Result result) => result.Value;
        public static implicit operator Result(bool value) => new(value);
    }

    /// <summary>The answer may be another one now.</summary>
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

    /// <summary>The first listener came, or the last one left.</summary>
    protected abstract void BindListener(bool enable);

    private void Register<T>(List<T> listeners, T listener, bool enable)
    {
        var before = HasListeners;
        listeners.AddRemove(listener, enable);
        if (HasListeners != before)
            BindListener(!before);
    }
}
