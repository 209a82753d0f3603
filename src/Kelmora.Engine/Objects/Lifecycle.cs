namespace Kelmora.Engine;

/// <summary>
/// Wakes and puts to sleep: compares what an object should be with what its components were told, and
/// tells them the difference inside the call. Everything is asked again before each callback, because any
/// callback may switch or destroy anything.
/// </summary>
internal static class Lifecycle
{
    private static readonly Stack<List<Component>> Scratch = new();
    private static readonly List<EngineObject> Leaving = [];
    private static long _creations;

    /// <summary>The object's switch, parent or scene changed.</summary>
    public static void Refresh(SceneObject thing)
    {
        var parent = thing.Transform.Parent;
        var above = parent is not null ? parent.SceneObject.IsLive : thing.OwnScene is { IsAwake: true };
        var isLive = above && thing.Active && !thing.IsLeaving;
        if (isLive == thing.IsLive)
            return;
        if (!isLive)
        {
            PutToSleep(thing);
            return;
        }
        var woken = Borrow();
        Spread(thing, true, woken);
        Wake(woken);
        Return(woken);
    }

    /// <summary>Wakes everything at the root of a scene: all are created before the first is enabled.</summary>
    public static void Wake(IReadOnlyList<SceneObject> roots)
    {
        var woken = Borrow();
        for (var i = 0; i < roots.Count; i++)
            if (roots[i] is { Active: true, IsLeaving: false, IsLive: false } root)
                Spread(root, true, woken);
        Wake(woken);
        Return(woken);
    }

    /// <summary>One component was added to a live object, or switched.</summary>
    public static void Refresh(Component component)
    {
        if (!component.IsCreated)
            Create(component);
        if (component.IsLive && !component.IsRunning)
            Enable(component);
        else if (!component.IsLive && component.IsRunning)
            Disable(component);
    }

    public static void Destroy(SceneObject thing)
    {
        if (!thing.IsLeaving && TurnOff(thing))
            Leaving.Add(thing);
    }

    public static void DestroyNow(SceneObject thing)
    {
        TurnOff(thing);
        Leave(thing);
    }

    public static void Destroy(Component component)
    {
        if (component.IsDestroyed)
            return;
        component.Enabled = false;
        if (component.IsDestroyed)
            return;
        component.IsDestroyed = true;
        Leaving.Add(component);
        // It may have switched itself on again while it was told.
        if (component.IsRunning)
            Disable(component);
    }

    /// <summary>A live object hangs elsewhere: it and all below are told.</summary>
    public static void TellParentChanged(SceneObject thing)
    {
        var told = Borrow();
        Collect(thing, told);
        foreach (var component in told)
        {
            if (!component.IsRunning || !component.Type.HasParentChanged)
                continue;
            try { component.CallParentChanged(); }
            catch (Exception error) { Log.Exception(error, component); }
        }
        Return(told);
    }

    /// <summary>The end of the frame: what was destroyed in it leaves the tree.</summary>
    public static void RemoveDestroyed()
    {
        for (var i = 0; i < Leaving.Count; i++)
        {
            if (Leaving[i] is Component component)
            {
                TellDestroyed(component);
                component.SceneObject.ComponentList.Remove(component);
            }
            else
            {
                Leave((SceneObject)Leaving[i]);
            }
        }
        Leaving.Clear();
    }

    /// <summary>False when a callback on the way has already destroyed it.</summary>
    private static bool TurnOff(SceneObject thing)
    {
        thing.IsLeaving = true;
        if (thing.IsLive)
            PutToSleep(thing);
        if (thing.IsDestroyed)
            return false;
        Mark(thing);
        return true;
    }

    /// <summary>Safe to repeat: what a callback on the way has done already is not done again.</summary>
    private static void Leave(SceneObject thing)
    {
        var all = Borrow();
        bool hasMore;
        do
        {
            // Again and again, for those that came under it since.
            Mark(thing);
            Collect(thing, all);
            hasMore = false;
            foreach (var component in all)
                hasMore |= TellDestroyed(component);
            all.Clear();
        }
        while (hasMore);
        Return(all);
        thing.Transform.Detach();
    }

    /// <summary>False when it has nothing more to hear.</summary>
    private static bool TellDestroyed(Component component)
    {
        if (component.IsRunning)
            Disable(component);
        component.EndLife();
        if (!component.IsCreated)
            return false;
        component.IsCreated = false;
        try { component.CallDestroy(); }
        catch (Exception error) { Log.Exception(error, component); }
        return true;
    }

    private static void Mark(SceneObject thing)
    {
        thing.IsLeaving = true;
        thing.IsDestroyed = true;
        thing.Transform.IsDestroyed = true;
        foreach (var component in thing.ComponentList)
            component.IsDestroyed = true;
        foreach (var child in thing.Transform)
            Mark(child.SceneObject);
    }

    private static void Collect(SceneObject thing, List<Component> all)
    {
        all.AddRange(thing.ComponentList);
        foreach (var child in thing.Transform)
            Collect(child.SceneObject, all);
    }

    private static void Spread(SceneObject thing, bool isLive, List<Component> changed)
    {
        thing.IsLive = isLive;
        thing.Transform.OnLiveChanged();
        if (!isLive && thing.Routines is { Count: > 0 })
            Routine.Sleepers.Push(thing);
        changed.AddRange(thing.ComponentList);
        foreach (var child in thing.Transform)
            if (isLive ? child.SceneObject is { Active: true, IsLeaving: false, IsLive: false } : child.SceneObject.IsLive)
                Spread(child.SceneObject, isLive, changed);
    }

    private static void Wake(List<Component> components)
    {
        foreach (var component in components)
            if (!component.IsCreated && component.SceneObject.IsLive && !component.IsDestroyed)
                Create(component);
        foreach (var component in components)
            if (!component.IsRunning && component.IsLive)
                Enable(component);
    }

    private static void PutToSleep(SceneObject thing)
    {
        var asleep = Borrow();
        Spread(thing, false, asleep);
        Routine.StopOnSleepers();
        foreach (var component in asleep)
            if (component.IsRunning && !component.IsLive)
                Disable(component);
        Return(asleep);
    }

    private static void Create(Component component)
    {
        component.IsCreated = true;
        component.CreationNumber = ++_creations;
        try { component.CallCreate(); }
        catch (Exception error) { Log.Exception(error, component); }
    }

    private static void Enable(Component component)
    {
        component.IsRunning = true;
        FrameLoop.Join(component);
        try { component.CallEnable(); }
        catch (Exception error) { Log.Exception(error, component); }
    }

    private static void Disable(Component component)
    {
        component.IsRunning = false;
        FrameLoop.Leave(component);
        try { component.CallDisable(); }
        catch (Exception error) { Log.Exception(error, component); }
    }

    private static List<Component> Borrow() => Scratch.Count > 0 ? Scratch.Pop() : [];

    private static void Return(List<Component> list)
    {
        list.Clear();
        Scratch.Push(list);
    }
}
