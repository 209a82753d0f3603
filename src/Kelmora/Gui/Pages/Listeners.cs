/*
 * Calls the listeners one by one in the order they subscribed, because a single invocation of the
 * whole delegate would stop at the first exception.
 */
namespace Kelmora.Gui;

/// <summary>Tells everybody who listens, also when one of them fails: a page must not stay half open because of it.</summary>
internal static class Listeners
{
    public static void Tell(this Action? listeners)
    {
        if (listeners is null)
            return;
        // The delegate is immutable, so a listener that subscribes or unsubscribes meanwhile
        // changes later calls, not this loop.
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try { listener(); }
            catch (Exception error) { Log.Exception(error); }
        }
    }

    public static void Tell<T>(this Action<T>? listeners, T value)
    {
        if (listeners is null)
            return;
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            // The exception ends up in the log only, so the caller does not learn of it.
            try { listener(value); }
            catch (Exception error) { Log.Exception(error); }
        }
    }

    public static void Tell<T1, T2>(this Action<T1, T2>? listeners, T1 first, T2 second)
    {
        if (listeners is null)
            return;
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try { listener(first, second); }
            catch (Exception error) { Log.Exception(error); }
        }
    }
}
