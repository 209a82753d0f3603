using Kelmora.Foundation;

namespace Kelmora;

// Whether the game is ready to live. Everybody who loads or saves holds it up for as long.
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

    /// <summary>Since the state was last set; every save sets it anew.</summary>
    public float TimeSinceLoad => _loadState.TimeSinceEvent;

    public bool IsLoaded => LoadState == LoadStates.Loaded;

    /// <summary>Loaded, and not catching up.</summary>
    public bool IsForeground => IsLoaded && _bgRef <= 0;

    public bool HasGameStarted => IsLoaded && TimeSinceLoad > 0;

    public void BeginLoad() => RegisterLoad(true);

    public void RegisterLoad(bool enable)
    {
        _loadRef += enable ? 1 : -1;
        _loadState.Set(_loadRef <= 0 ? LoadStates.Loaded : LoadStates.Loading);
    }

    /// <summary>Holds the game in the state of loading while it is open.</summary>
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

    /// <summary>Holds the game in the background while it is open.</summary>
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
