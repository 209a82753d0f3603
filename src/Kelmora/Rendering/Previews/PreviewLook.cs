using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>The material values for models that are shown outside the world, without ground and fog of war.</summary>
internal static class PreviewLook
{
    private static readonly PropertyId LosMode = "_LosMode";
    private static readonly PropertyId Surface = "_Surface";

    public static PropertySet Make()
    {
        var properties = new PropertySet();
        properties.SetFloat(LosMode, 0);
        properties.SetFloat(Surface, -1);
        return properties;
    }

    /// <summary>Applies the values to all renderers of a model, even if they are switched off.</summary>
    public static void Apply(SceneObject model, PropertySet properties)
    {
        var renderers = new List<Renderer>();
        model.GetBelow(renderers, includeOff: true);
        foreach (var renderer in renderers)
            renderer.SetProperties(properties);
        // A preview has no scenery that could hide its figure.
        var shades = new List<HiddenFigure>();
        model.GetBelow(shades, includeOff: true);
        foreach (var hidden in shades)
            hidden.Shade?.SceneObject.Active = false;
    }
}
