namespace Kelmora.Engine;

/// <summary>
/// Wakes and puts to sleep: compares what an object should be with what its components were told, and
/// tells them the difference inside the call. Everything is asked again before each callback, because any
/// callback may switch or destroy anything.
/// </summary>
internal static class Lifecycle
{
    private static readonly Stack<List<Component>> Scratch = new();
    private static readonly List<SceneObject> Leaving = [];
    private static long _creations;

    /// <summary>The object's switch, parent or scene changed.</summary>
    public static void Refresh(SceneObject thing)
    {
        var parent = thing.Transform.Parent;
        var above = parent is not null ? parent.SceneObject.IsLive : thing.OwnScene is { IsAwake: true };
        var isLive = above && thing.Active && !thing.IsDestroyed;
        if (isLive == thing.IsLive)
            return;
        var changed = Borrow();
        Spread(thing, isLive, changed);
        if (isLive)
            Wake(changed);
        else
            Sleep(changed);
        Return(changed);
    }

    /// <summary>One component was added to a live object, or switched.</summary>
    public static void Refresh(Component component)
    {
        if (component.SceneObject.IsLive && !component.IsCreated)
            Create(component);
        if (component.IsLive && !component.IsRunning)
            Enable(component);
        else if (!component.IsLive && component.IsRunning)
            Disable(component);
    }

    public static void Destroy(SceneObject thing)
    {
        if (thing.IsDestroyed)
            return;
        TurnOff(thing);
        if (thing.IsDestroyed)
            return;
        Mark(thing);
        Leaving.Add(thing);
    }

    public static void DestroyNow(SceneObject thing)
    {
        if (!thing.IsDestroyed)
        {
            TurnOff(thing);
            if (thing.IsDestroyed)
                return;
            Mark(thing);
        }
        else if (!Leaving.Remove(thing))
        {
            return;
        }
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
        component.SceneObject.ComponentList.Remove(component);
        TellDestroyed(component);
    }

    /// <summary>The end of the frame: what was destroyed in it leaves the tree.</summary>
    public static void RemoveDestroyed()
    {
        for (var i = 0; i < Leaving.Count; i++)
            Leave(Leaving[i]);
        Leaving.Clear();
    }

    private static void TurnOff(SceneObject thing)
    {
        if (!thing.IsLive)
            return;
        var changed = Borrow();
        Spread(thing, false, changed);
        Sleep(changed);
        Return(changed);
    }

    private static void Leave(SceneObject thing)
    {
        var all = Borrow();
        Collect(thing, all);
        foreach (var component in all)
            TellDestroyed(component);
        Return(all);
        thing.Transform.Detach();
    }

    private static void TellDestroyed(Component component)
    {
        if (!component.IsCreated)
            return;
        component.IsCreated = false;
        try { component.CallDestroy(); }
        catch (Exception error) { Log.Exception(error); }
    }

    private static void Mark(SceneObject thing)
    {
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
        changed.AddRange(thing.ComponentList);
        foreach (var child in thing.Transform)
            if (child.SceneObject.Active && child.SceneObject.IsLive != isLive && !child.SceneObject.IsDestroyed)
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

    private static void Sleep(List<Component> components)
    {
        SceneObject? last = null;
        foreach (var component in components)
        {
            if (!ReferenceEquals(last, component.SceneObject))
            {
                last = component.SceneObject;
                if (!last.IsLive)
                    Routine.StopAll(last);
            }
            if (component.IsRunning && !component.IsLive)
                Disable(component);
        }
    }

    private static void Create(Component component)
    {
        component.IsCreated = true;
        component.CreationNumber = ++_creations;
        try { component.CallCreate(); }
        catch (Exception error) { Log.Exception(error); }
    }

    private static void Enable(Component component)
    {
        component.IsRunning = true;
        FrameLoop.Join(component);
        try { component.CallEnable(); }
        catch (Exception error) { Log.Exception(error); }
    }

    private static void Disable(Component component)
    {
        component.IsRunning = false;
        FrameLoop.Leave(component);
        try { component.CallDisable(); }
        catch (Exception error) { Log.Exception(error); }
    }

    private static List<Component> Borrow() => Scratch.Count > 0 ? Scratch.Pop() : [];

    private static void Return(List<Component> list)
    {
        list.Clear();
        Scratch.Push(list);
    }
}
