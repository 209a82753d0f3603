using Kelmora.Engine.Interface;

namespace Kelmora.Foundation;

public static class SceneObjectExt
{
    // One step of an 8-bit colour channel. Graphics with this alpha or less are switched off.
    private const float InvisibleAlpha = 1 / 255f;

    /// <summary>
    /// Copies the component's object with its children. The copy becomes active only when it is complete. Under the
    /// same parent as the original, it is placed directly before the original.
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

    /// <summary>True when the component belongs to a template instead of a scene.</summary>
    public static bool GetIsPrefab<T>(this T component) where T : Component => component.SceneObject.IsTemplate;

    /// <summary>
    /// Moves an object and its children to a layer. Unless forced, objects that are already on the layer are skipped
    /// together with their children.
    /// </summary>
    public static void SetLayer(this SceneObject obj, int layer, bool forceChildren = false)
    {
        if (!forceChildren && obj.Layer == layer)
            return;
        obj.Layer = layer;
        foreach (var child in obj.Transform)
            child.SceneObject.SetLayer(layer, forceChildren);
    }

    /// <summary>
    /// Sets the colour of a graphic. For an invisible colour, the graphic is switched off and keeps its old colour.
    /// </summary>
    public static void SetColor(this Graphic graphic, Color color)
    {
        graphic.Enabled = color.A > InvisibleAlpha;
        if (graphic.Enabled)
            graphic.Color = color;
    }

    /// <summary>Like <see cref="SetColor"/>, but switches the whole object on or off.</summary>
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
