namespace Kelmora.Persistence;

/// <summary>A source of adverts. This base class has none to show.</summary>
public class AdAdapter
{
    [Flags]
    public enum States
    {
        None = 0,
        Initialising = 1,
        Initialised = 2,
        Loading = 4,
        Loaded = 8,
        Showing = 16,
        Shown = 32,
    }

    /// <summary>Which steps of setting up, loading and showing an advert the adapter has reached.</summary>
    public readonly record struct AdapterState(States State)
    {
        public bool IsInitialising => (State & States.Initialising) != 0;
        public bool IsInitialised => (State & States.Initialised) != 0;
        public bool IsLoading => (State & States.Loading) != 0;
        public bool IsLoaded => (State & States.Loaded) != 0;
        public bool IsShowing => (State & States.Showing) != 0;
        public bool IsShown => (State & States.Shown) != 0;

        public AdapterState With(States states) => new(State | states);
        public AdapterState Without(States states) => new(State & ~states);
    }

    public virtual AdapterState State => default;
    public virtual bool RequestInitialise() => false;
    public virtual bool RequestLoad() => false;
    public virtual void DisplayAd(AdwatchInstance watch) => watch.NotifyResult(default);
}
