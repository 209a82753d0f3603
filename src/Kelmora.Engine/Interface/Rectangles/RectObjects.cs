namespace Kelmora.Engine.Interface;

/// <summary>Makes objects with a <see cref="RectTransform"/>.</summary>
public static class RectObjects
{
    /// <summary>Adds a new object with a rectangle below this one, on the same layer.</summary>
    public static SceneObject AddRect(this SceneObject parent, string name) =>
        new(name, parent, new RectTransform()) { Layer = parent.Layer };

    /// <summary>
    /// Adds a new object with a rectangle and one component below this one: <c>parent.AddRect&lt;Image&gt;("Icon")</c>.
    /// </summary>
    public static T AddRect<T>(this SceneObject parent, string name) where T : Component, new() => parent.AddRect(name).Add<T>();

    /// <summary>Makes a new object with a rectangle and without a parent.</summary>
    public static SceneObject NewRect(string name) => new(name, null, new RectTransform());

    public static RectTransform Rect(this SceneObject thing) => (RectTransform)thing.Transform;
}
