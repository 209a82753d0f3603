namespace Kelmora.Engine.Interface;

/// <summary>Makes interface objects.</summary>
public static class RectObjects
{
    /// <summary>A new object with a rectangle, below this one and on its layer.</summary>
    public static SceneObject AddRect(this SceneObject parent, string name) =>
        new(name, parent, new RectTransform()) { Layer = parent.Layer };

    /// <summary>A new object with one part, below this one: <c>parent.AddRect&lt;Image&gt;("Icon")</c>.</summary>
    public static T AddRect<T>(this SceneObject parent, string name) where T : Component, new() => parent.AddRect(name).Add<T>();

    /// <summary>A new object with a rectangle that hangs nowhere yet.</summary>
    public static SceneObject NewRect(string name) => new(name, null, new RectTransform());

    public static RectTransform Rect(this SceneObject thing) => (RectTransform)thing.Transform;
}
