using Kelmora.Engine.Interface;

namespace Kelmora.Foundation;

public static class SceneObjectExt
{
    // Half a step of an 8-bit channel and less cannot be seen.
    private const float InvisibleAlpha = 1 / 255f;

    /// <summary>
    /// Copies the component's object under a parent, set up whole before any of it wakes. Beside its template it
    /// comes just before it.
    /// </summary>
    public static T Instantiate<T>(this T component, Transform? parent, bool enable, bool inheritLayer = false)
        where T : Component
    {
        var clone = Template.Instantiate(component, parent?.SceneObject, active: false, takeParentLayer: inheritLayer);
        if (parent is not null && component.Transform.Parent == parent)
            clone.Transform.SiblingIndex = component.Transform.SiblingIndex;
        clone.SceneObject.Active = enable;
        return clone;
    }

    /// <summary>Whether this belongs to a template and not to a scene.</summary>
    public static bool GetIsPrefab<T>(this T component) where T : Component => component.SceneObject.IsTemplate;

    /// <summary>Moves an object and what is below to a layer. Unless forced, it stops at what is there already.</summary>
    public static void SetLayer(this SceneObject obj, int layer, bool forceChildren = false)
    {
        if (!forceChildren && obj.Layer == layer)
            return;
        obj.Layer = layer;
        foreach (var child in obj.Transform)
            child.SceneObject.SetLayer(layer, forceChildren);
    }

    /// <summary>Switches a graphic off when its colour cannot be seen; it then keeps the colour it had.</summary>
    public static void SetColor(this Graphic graphic, Color color)
    {
        graphic.Enabled = color.A > InvisibleAlpha;
        if (graphic.Enabled)
            graphic.Color = color;
    }

    /// <summary>The same, switching the whole object.</summary>
    public static void SetColorGO(this Graphic graphic, Color color)
    {
        graphic.SceneObject.Active = color.A > InvisibleAlpha;
        if (graphic.SceneObject.Active)
            graphic.Color = color;
    }

    public static void SetAlpha(this Graphic graphic, float alpha) => graphic.SetColor(graphic.Color.SetA(alpha));
    public static void SetAlphaGO(this Graphic graphic, float alpha) => graphic.SetColorGO(graphic.Color.SetA(alpha));

    public static void ZeroLocal(this Transform transform)
    {
        transform.LocalPosition = Vector3.Zero;
        transform.LocalRotation = Quaternion.Identity;
        transform.LocalScale = Vector3.One;
    }
}
