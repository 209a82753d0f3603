using Kelmora.Foundation;

namespace Kelmora;

// Whether the game is ready. The game counts as loading while anything loads or saves.
public sealed partial class Play
{
    private TimedEvent<LoadStates> _loadState;
    private int _loadRef;
    private int _bgRef;

    public enum LoadStates
    {
        None = 0,
        Loading = 1,
        Loaded = 2,
    }

    public LoadStates LoadState => _loadState.Value;

    /// <summary>Seconds since the load state was last set. Every save sets it again.</summary>
    public float TimeSinceLoad => _loadState.TimeSinceEvent;

    public bool IsLoaded => LoadState == LoadStates.Loaded;

    /// <summary>True when the game is loaded, and isn't simulating time in which the player was away.</summary>
    public bool IsForeground => IsLoaded && _bgRef <= 0;

    public bool HasGameStarted => IsLoaded && TimeSinceLoad > 0;

    public void BeginLoad() => RegisterLoad(true);

    public void RegisterLoad(bool enable)
    {
        _loadRef += enable ? 1 : -1;
        _loadState.Set(_loadRef <= 0 ? LoadStates.Loaded : LoadStates.Loading);
    }

    /// <summary>The game counts as loading until this is disposed.</summary>
    public readonly struct LoadScope : IDisposable
    {
        private readonly Play? _play;

        public LoadScope(Play? play)
        {
            _play = play;
            _play?.RegisterLoad(true);
        }

        public void Dispose() => _play?.RegisterLoad(false);
    }

    /// <summary>The game counts as simulating the player's absence until this is disposed.</summary>
    public readonly struct BGScope : IDisposable
    {
        private readonly Play? _play;

        public BGScope(Play? play)
        {
            _play = play;
            if (_play is not null)
                _play._bgRef++;
        }

        public void Dispose()
        {
            if (_play is not null)
                _play._bgRef--;
        }
    }
}
