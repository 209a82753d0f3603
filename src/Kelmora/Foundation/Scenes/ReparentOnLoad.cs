namespace Kelmora.Foundation;

/// <summary>Moves the children of its object to an object of another scene, as soon as that object exists.</summary>
public sealed class ReparentOnLoad : Component
{
    /// <summary>
    /// The path of the other object: "/" and the name of a root object, then "/" and a name for each level below.
    /// </summary>
    public string Parent = "";

    /// <summary>True when the children replace the other object instead of becoming its children.</summary>
    public bool ReplaceParent;

    protected override void OnCreate() => Reparent();
    protected override void OnFrame() => Reparent();

    private void Reparent()
    {
        if (FindObjectWithScenePath(Parent) is not { } target)
        {
            Log.Error("Failed to find parent " + Parent);
            return;
        }

        if (!ReplaceParent)
        {
            MoveChildren(target.Transform, target.Scene!, null);
            Enabled = false;
            return;
        }

        var (parent, scene, index) = (target.Transform.Parent, target.Scene!, target.Transform.SiblingIndex);
        target.DestroyNow();
        MoveChildren(parent, scene, index);
        SceneObject.DestroyNow();
    }

    private void MoveChildren(Transform? parent, Scene scene, int? index)
    {
        for (var i = 0; i < Transform.ChildCount;)
        {
            var child = Transform[i];
            if (!child.IsAlive())
            {
                i++;
                continue;
            }

            child.SetParent(parent);
            if (parent is null)
                scene.Add(child.SceneObject);
            if (index is not null)
                child.SiblingIndex = index++.Value;
        }
    }

    private static SceneObject? FindObjectWithScenePath(string? path)
    {
        if (string.IsNullOrEmpty(path))
            return null;

        var names = path[1..].Split('/');
        var found = FindRoot(names[0])?.Transform;
        for (var i = 1; i < names.Length && found is not null; i++)
            found = FindChild(found, names[i]);
        return found?.SceneObject;
    }

    private static SceneObject? FindRoot(string name)
    {
        foreach (var scene in Scenes.Loaded)
            foreach (var root in scene.Roots)
                if (root.Name == name && root.IsAlive())
                    return root;
        return null;
    }

    private static Transform? FindChild(Transform parent, string name)
    {
        foreach (var child in parent)
            if (child.Name == name && child.IsAlive())
                return child;
        return null;
    }
}
