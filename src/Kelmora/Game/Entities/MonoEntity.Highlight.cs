using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora;

// The highlight of an entity, and its renderers.
public partial class MonoEntity
{
    private static readonly Color32 Selected = new(128, 102, 0, 0);
    private static readonly Color32 NoHighlight = new(0, 0, 0, 0);
    private static readonly PropertyId HighlightColour = "_SpecColor";

    // One set serves all entities, because a renderer copies the values.
    private static readonly PropertySet Properties = new();

    private Renderer[]? _renderers;

    // Null until a highlight is set for the first time.
    private Color32? _highlight;

    /// <summary>The highlight colour that the entity has while it doesn't flash.</summary>
    internal Color32 RestingHighlight => World?.Selection?.ContainsItem(this) == true ? Selected : NoHighlight;

    /// <summary>
    /// Sets the highlight colour. All zero switches it off. The alpha is inverted: 0 is the strongest highlight.
    /// </summary>
    public void SetHighlight(Color32 color)
    {
        if (color == _highlight)
            return;
        _highlight = color;
        ApplyProperties();
    }

    public void SetVisibility(bool enable)
    {
        foreach (var renderer in RequireRenderers())
            if (renderer.IsAlive())
                renderer.Enabled = enable;
        // The renderers missed changes of the highlight while they were off.
        if (enable)
            ApplyProperties();
    }

    public static PropertySet RequireMaterialProperties() => Properties;

    /// <summary>Applies the highlight to all renderers that are switched on.</summary>
    public virtual void ApplyProperties()
    {
        if (_highlight is not { } colour)
            return;
        var isOn = colour != NoHighlight;
        if (isOn)
            Properties.SetVector(HighlightColour, new Vector4(colour.R, colour.G, colour.B, 255 - colour.A) / 255f);
        foreach (var renderer in RequireRenderers())
            if (renderer.IsAlive() && renderer.Enabled)
                renderer.SetProperties(isOn ? Properties : null);
    }

    /// <summary>
    /// The renderers of this entity, without those of other entities inside it. They are searched once and then kept.
    /// </summary>
    private Renderer[] RequireRenderers()
    {
        if (_renderers is not null)
            return _renderers;
        using var found = new StaticList<Renderer>();
        GetBelow(found.Items, includeOff: true);
        for (var i = found.Items.Count - 1; i >= 0; i--)
            if (!ReferenceEquals(found.Items[i].GetAbove<MonoEntity>(), this))
                found.Items.RemoveAt(i);
        return _renderers = found.Items.ToArray();
    }
}
