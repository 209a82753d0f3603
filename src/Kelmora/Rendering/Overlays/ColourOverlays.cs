using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Rendering;

/// <summary>
/// Tints a graphic, a group or a model with colours that fade in, stay and fade out. Uses the first of these that its object has.
/// Over the whole screen, it fades to black and back.
/// </summary>
[FrameOrder(FrameOrders.Overlays)]
public sealed partial class ColourOverlays : Component, IUIDepthProxy
{
    private static int _nextId;

    /// <summary>Multiplied with the blended colour.</summary>
    public Color PostTint = Color.White;

    /// <summary>The colour channels that layers can change.</summary>
    public ColourMask Mask = ColourMask.All;

    /// <summary>True to switch off the whole object while there are no layers; false for only this component.</summary>
    public bool DisableGO = true;

    /// <summary>True when the world behind needs no drawing while this is opaque.</summary>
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

    /// <summary>A colour that is shown over the others for a time.</summary>
    public readonly record struct Instance(int Id, Color Color, float StartTime, float InFade, float OutFade, float EndTime);

    /// <summary>How visible a layer is now, from 0 to 1.</summary>
    public static float GetActivation(Instance instance) =>
        Mathf2.Unlerp(0, instance.InFade, Clock.Time - instance.StartTime) * Mathf2.Unlerp(0, instance.OutFade, instance.EndTime - Clock.Time);

    /// <summary>Adds a colour over the others. All times are in seconds, and the colour is shown for their sum.</summary>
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

    /// <summary>
    /// The part of the screen that is covered: the whole screen while this is opaque, and otherwise nothing. A tinted model
    /// covers nothing.
    /// </summary>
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
            // Other objects may use the same material, so it is copied.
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
