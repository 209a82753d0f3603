using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>A spline to walk on. Changes are told to its own watchers, not to those of the base class.</summary>
public class Pathing : SplineBase
{
    /// <summary>Is told when the path changes.</summary>
    public new interface IWatcher
    {
        void NotifyPathingChanged(Pathing path);
    }

    public PathNode[]? EntryNodes;

    private readonly List<IWatcher> _watchers = [];

    public void RegisterWatcher(IWatcher watcher, bool enable) => WatcherList.Register(_watchers, watcher, enable);

    public override void NotifyWatchers() =>
        WatcherList.Tell(_watchers, this, static (watcher, path) => watcher.NotifyPathingChanged(path));
}
