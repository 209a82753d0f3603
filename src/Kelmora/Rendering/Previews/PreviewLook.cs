using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>How a model looks that is shown by itself: it stands on no ground and in no fog of war.</summary>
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

    /// <summary>Dresses all renderers below, those switched off too.</summary>
    public static void Apply(SceneObject model, PropertySet properties)
    {
        var renderers = new List<Renderer>();
        model.GetBelow(renderers, includeOff: true);
        foreach (var renderer in renderers)
            renderer.SetProperties(properties);
        // Nothing stands before a preview but its own parts.
        var shades = new List<HiddenFigure>();
        model.GetBelow(shades, includeOff: true);
        foreach (var hidden in shades)
            hidden.Shade?.SceneObject.Active = false;
    }
}
