namespace Kelmora.Engine;

/// <summary>
/// Wakes objects and puts them to sleep: compares the state an object should be in with what its components were last
/// told, and calls OnEnable, OnDisable and the like for the difference, before the method returns. The state is checked
/// again before each callback, because any callback may switch or destroy anything.
/// </summary>
internal static class Lifecycle
{
    private static readonly Stack<List<Component>> Scratch = new();
    private static readonly List<EngineObject> Leaving = [];
    private static long _creations;

    /// <summary>Wakes an object or puts it to sleep after its switch, parent or scene has changed.</summary>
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

    /// <summary>
    /// Wakes all root objects of a scene, with everything below them. All components get OnCreate before the first gets
    /// OnEnable.
    /// </summary>
    public static void Wake(IReadOnlyList<SceneObject> roots)
    {
        var woken = Borrow();
        for (var i = 0; i < roots.Count; i++)
            if (roots[i] is { Active: true, IsLeaving: false, IsLive: false } root)
                Spread(root, true, woken);
        Wake(woken);
        Return(woken);
    }

    /// <summary>Calls what is due on a component that was added to a live object, or switched on or off.</summary>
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
        // The component may have switched itself on again in its own callback.
        if (component.IsRunning)
            Disable(component);
    }

    /// <summary>Tells all components of a live object and below it that the object has got another parent.</summary>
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

    /// <summary>Takes everything that was destroyed in this frame out of the tree, at the end of the frame.</summary>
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

    /// <summary>
    /// Puts an object to sleep and marks it as destroyed. Returns false when a callback has meanwhile destroyed it.
    /// </summary>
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

    /// <summary>
    /// Calls OnDestroy on everything in an object's tree, and removes the object from its parent. Components that have
    /// already had OnDestroy don't get it again.
    /// </summary>
    private static void Leave(SceneObject thing)
    {
        var all = Borrow();
        bool hasMore;
        do
        {
            // Repeated because callbacks may have added more to the tree.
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

    /// <summary>
    /// Ends a component's life and calls its OnDestroy. Returns false when that was done before, or when it was never
    /// created.
    /// </summary>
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
