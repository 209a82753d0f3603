namespace Kelmora.Engine.Interface;

partial class PointerSystem
{
    /// <summary>
    /// Calls all live handlers of a kind on an object. An exception in one of them is logged, and the others are called
    /// all the same. Returns false when there is no such handler.
    /// </summary>
    internal static bool Send<T>(SceneObject? target, PointerEvent pointer, Action<T, PointerEvent> call) where T : class
    {
        if (!target.IsAlive())
            return false;
        var isHandled = false;
        for (var i = 0; i < target.ComponentList.Count; i++)
        {
            if (target.ComponentList[i] is not T handler || !target.ComponentList[i].IsLive)
                continue;
            isHandled = true;
            try { call(handler, pointer); }
            catch (Exception error) { Log.Exception(error); }
        }
        return isHandled;
    }

    /// <summary>The nearest object with a live handler of a kind, starting here and going upwards, or null.</summary>
    public static SceneObject? FindHandler<T>(SceneObject? from) where T : class
    {
        for (var at = from?.Transform; at is not null; at = at.Parent)
            foreach (var component in at.SceneObject.ComponentList)
                if (component is T && component.IsLive)
                    return at.SceneObject;
        return null;
    }

    private static SceneObject? FindSelectable(SceneObject? from)
    {
        for (var at = from?.Transform; at is not null; at = at.Parent)
            foreach (var component in at.SceneObject.ComponentList)
                if (component is Control or SelectionGround && component.IsLive)
                    return at.SceneObject;
        return null;
    }

    private static bool IsWithin(SceneObject? thing, SceneObject above)
    {
        for (var at = thing?.Transform; at is not null; at = at.Parent)
            if (ReferenceEquals(at.SceneObject, above))
                return true;
        return false;
    }

    private static void Tell(SceneObject thing, bool isSelected)
    {
        for (var i = 0; i < thing.ComponentList.Count; i++)
        {
            if (thing.ComponentList[i] is not ISelectHandler handler)
                continue;
            try
            {
                if (isSelected)
                    handler.OnSelect();
                else
                    handler.OnDeselect();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
