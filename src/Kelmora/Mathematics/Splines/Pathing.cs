using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>A spline that is walked on, with watchers of its own: they are told of edits in place of the spline's.</summary>
public class Pathing : SplineBase
{
    /// <summary>Wants to know when the path changes.</summary>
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
