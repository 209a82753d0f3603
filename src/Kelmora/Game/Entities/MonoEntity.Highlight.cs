using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora;

// How an entity is lit up, and which renderers are its own.
public partial class MonoEntity
{
    private static readonly Color32 Selected = new(128, 102, 0, 0);
    private static readonly Color32 NoHighlight = new(0, 0, 0, 0);
    private static readonly PropertyId HighlightColour = "_SpecColor";

    // One for everybody: a renderer copies what it is given.
    private static readonly PropertySet Properties = new();

    private Renderer[]? _renderers;

    // None until somebody asks for one: then also for none at all.
    private Color32? _highlight;

    /// <summary>The colour that it has while nothing flashes.</summary>
    internal Color32 RestingHighlight => World?.Selection?.ContainsItem(this) == true ? Selected : NoHighlight;

    /// <summary>No highlight is all zero. The last byte is stored the other way round: 0 shows fully.</summary>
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
        // What changed while they were off has passed them by.
        if (enable)
            ApplyProperties();
    }

    public static PropertySet RequireMaterialProperties() => Properties;

    /// <summary>Brings the highlight to the renderers that are switched on.</summary>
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

    /// <summary>The entity's own renderers, without those of entities nested in it. Gathered once.</summary>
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
