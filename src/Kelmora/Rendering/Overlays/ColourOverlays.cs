using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Rendering;

/// <summary>
/// Tints one thing with colours that fade in, hold and fade out: a graphic, a group or a model, whichever its object
/// has first. Over the whole screen it makes the fades to and from black.
/// </summary>
[FrameOrder(FrameOrders.Overlays)]
public sealed partial class ColourOverlays : Component, IUIDepthProxy
{
    private static int _nextId;

    /// <summary>Multiplies the blended colour.</summary>
    public Color PostTint = Color.White;

    /// <summary>The channels that layers may change.</summary>
    public ColourMask Mask = ColourMask.All;

    /// <summary>Without layers the whole object is off, not only this component.</summary>
    public bool DisableGO = true;

    /// <summary>The world is not drawn behind it while it is opaque.</summary>
    public bool IsOccluder = true;

    private readonly List<Instance> _instances = [];
    private Graphic? _graphic;
    private CanvasGroup? _group;
    private Material? _material;
    private Color _initialTint;

    [Flags]
    public enum ColourMask
    {
        R = 1,
        G = 2,
        B = 4,
        A = 8,
        All = 255,
    }

    /// <summary>A colour over what was there, for a time.</summary>
    public readonly record struct Instance(int Id, Color Color, float StartTime, float InFade, float OutFade, float EndTime);

    /// <summary>How much of a layer shows now, 0 to 1.</summary>
    public static float GetActivation(Instance instance) =>
        Mathf2.Unlerp(0, instance.InFade, Clock.Time - instance.StartTime) * Mathf2.Unlerp(0, instance.OutFade, instance.EndTime - Clock.Time);

    /// <summary>Lays a colour over those that are there. It shows for the sum of the three times, in seconds.</summary>
    public Reference Create(Color colour, float inFade, float outFade, float holdTime)
    {
        var id = _nextId++;
        _instances.Add(new(id, colour, Clock.Time, inFade, outFade, Clock.Time + inFade + holdTime + outFade));
        Switch(true);
        return new Reference(this, id, _instances.Count - 1);
    }

    public void Remove(int index)
    {
        if (index >= 0)
            _instances.RemoveAt(index);
    }

    /// <summary>The whole screen while it is opaque. A tinted model covers nothing.</summary>
    public Rect RequireScreenRect()
    {
        var alpha = _graphic is not null ? _graphic.Color.A : _group?.Alpha ?? 0;
        return alpha < 1 ? default : InputState.Screen;
    }

    protected override void OnCreate()
    {
        if ((_graphic = Get<Graphic>()) is not null)
        {
            _initialTint = _graphic.Color;
        }
        else if ((_group = Get<CanvasGroup>()) is not null)
        {
            _initialTint = new(0, 0, 0, _group.Alpha);
        }
        else if (Get<Renderer>() is { Material: { } shared } renderer)
        {
            // Others may wear the same material.
            renderer.Material = _material = new Material(shared);
            _initialTint = _material.Color;
        }
    }

    protected override void OnEnable()
    {
        if (IsOccluder)
            UIDepthProxy.DepthProxies.Add(this);
    }

    protected override void OnDisable() => UIDepthProxy.DepthProxies.Remove(this);

    protected override void OnAfterFrame()
    {
        Show(Blend());
        if (_instances.Count == 0)
            Switch(false);
    }

    private Color Blend()
    {
        var tint = _initialTint;
        for (var i = 0; i < _instances.Count; i++)
        {
            var layer = _instances[i];
            if (Clock.Time > layer.EndTime)
                _instances.RemoveAt(i--);
            else
                tint = Color.Lerp(tint, layer.Color.WithAlpha(1), GetActivation(layer) * layer.Color.A);
        }
        var final = tint * PostTint;
        return new(
            Mask.HasFlag(ColourMask.R) ? final.R : _initialTint.R,
            Mask.HasFlag(ColourMask.G) ? final.G : _initialTint.G,
            Mask.HasFlag(ColourMask.B) ? final.B : _initialTint.B,
            Mask.HasFlag(ColourMask.A) ? final.A : _initialTint.A);
    }

    private void Show(Color tint)
    {
        if (_graphic is not null)
        {
            _graphic.Color = tint;
            _graphic.Enabled = tint.A > 0;
        }
        else if (_group is not null)
        {
            _group.Alpha = tint.A;
        }
        else if (_material is not null)
        {
            _material.Color = tint;
        }
    }

    private void Switch(bool on)
    {
        if (DisableGO)
            SceneObject.Active = on;
        else
            Enabled = on;
    }
}
