/*
 * Builds a small set of controls from plain images and texts. AddPanel, AddText and AddIcon make
 * the parts; the other methods stack these, put the behaviour on the outer panel and hand it the
 * parts that it has to tint, move or hide. Starting values are set last and without an event, once
 * the parts are connected. Apart from texts, which fill their parent at once, the caller has to
 * place what it gets back.
 */
using Kelmora.Engine.Interface;
using SkiaSharp;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>Colours, sizes and shapes of the sample page, and the controls made of them.</summary>
internal static class GalleryStyle
{
    public const float Small = 22;
    public const float Normal = 30;
    public const float Large = 44;
    public const float TouchHeight = 88;

    public static readonly Color Panel = Color.Hex(0x11181D, 0.88f);
    public static readonly Color Field = Color.Hex(0x26323A);
    public static readonly Color Plain = Color.Hex(0x33434E);
    public static readonly Color Accent = Color.Hex(0x00639E);
    public static readonly Color Bright = Color.Hex(0x3BA7D9);
    public static readonly Color Amber = Color.Hex(0xDEA600);
    public static readonly Color Danger = Color.Hex(0xC4412E);
    public static readonly Color Ink = Color.Hex(0xEEF3F6);
    public static readonly Color Quiet = Color.Hex(0xA3B3BE);

    public static readonly Sprite Rounded = Box(10);
    public static readonly Sprite Pill = Box(20);

    /// <summary>
    /// Without a sprite the panel gets the Rounded box. Its rectangle is left as it was created, so
    /// the caller sets it.
    /// </summary>
    public static Image AddPanel(SceneObject parent, string name, Color color, Sprite? sprite = null)
    {
        var image = parent.AddRect<Image>(name);
        image.Sprite = sprite ?? Rounded;
        image.Color = color;
        return image;
    }

    public static Text AddText(SceneObject parent, string value, float size = Normal, Color? color = null, Vector2? anchor = null)
    {
        var text = parent.AddRect<Text>("Text");
        text.Value = value;
        text.Size = size;
        text.Color = color ?? Ink;
        text.Anchor = anchor ?? new(0, 0.5f);
        // Fills the parent as a start; callers that need insets call Fill again on the result.
        text.RectTransform.Fill();
        return text;
    }

    public static Image AddIcon(SceneObject parent, Sprite sprite, Color? color = null)
    {
        var icon = parent.AddRect<Image>(sprite.Name);
        icon.Sprite = sprite;
        icon.KeepsAspect = true;
        icon.Color = color ?? Ink;
        // An icon lies on top of the control that it decorates, and would otherwise take the
        // presses meant for it.
        icon.IsHitTarget = false;
        return icon;
    }

    public static Button AddButton(SceneObject parent, string label, Color color, float size = Normal)
    {
        var face = AddPanel(parent, label, color);
        var button = face.SceneObject.Add<Button>();
        // Only a face that equals Amber exactly gets dark letters. Any other colour, even Amber
        // with another alpha, gets Ink.
        var text = AddText(face.SceneObject, label, size, color == Amber ? Color.Hex(0x11181D) : Ink, new(0.5f, 0.5f));
        text.RectTransform.Fill(12, 0, 12, 0);
        button.Labels.Add(text);
        return button;
    }

    public static Toggle AddToggle(SceneObject parent, string label, bool isOn)
    {
        // The whole row answers, the box shows it.
        var row = AddPanel(parent, label, Color.Clear);
        var toggle = row.SceneObject.Add<Toggle>();
        var box = AddPanel(row.SceneObject, "Box", Field);
        box.RectTransform.At(new(0, 0.5f), default, new(48, 48));
        var on = AddPanel(box.SceneObject, "On", Accent);
        on.RectTransform.Fill();
        // Covers the whole box, so it must let presses through.
        on.IsHitTarget = false;
        var tick = AddIcon(on.SceneObject, GalleryIcons.Tick);
        tick.RectTransform.Fill(6, 6, 6, 6);
        var text = AddText(row.SceneObject, label);
        // The box is 48 wide, so the label starts 16 units after it.
        text.RectTransform.Fill(64);
        toggle.Target = box;
        toggle.Labels.Add(text);
        // The tick is a child of this object, so the accent colour and the tick appear and vanish
        // together.
        toggle.Mark = on.SceneObject;
        // Comes after Mark is assigned, so that the starting state has something to show itself
        // on, and raises no event.
        toggle.SetWithoutEvent(isOn);
        return toggle;
    }

    public static Slider AddSlider(SceneObject parent, float value)
    {
        var row = AddPanel(parent, "Slider", Color.Clear);
        var slider = row.SceneObject.Add<Slider>();
        var track = AddPanel(row.SceneObject, "Track", Field);
        // Track, fill and handle all let presses through, so the row that carries the slider
        // receives them along its full width and height.
        track.IsHitTarget = false;
        track.RectTransform.SetAnchors(new(0, 0.5f), new(1, 0.5f));
        // The track is 14 high and ends 20 short of the row on both sides. That is half the
        // handle's 40, so a handle centred on either end still lies within the row.
        track.RectTransform.SetOffsets(new(20, -7), new(-20, 7));
        var fill = AddPanel(track.SceneObject, "Fill", Accent);
        fill.IsHitTarget = false;
        fill.RectTransform.Fill();
        var handle = AddPanel(track.SceneObject, "Handle", Ink, Pill);
        handle.IsHitTarget = false;
        handle.RectTransform.At(new(0.5f, 0.5f), default, new(40, 40));
        slider.Fill = fill.RectTransform;
        slider.Handle = handle.RectTransform;
        slider.Target = handle;
        // Fill and Handle have to be assigned by now, as the value decides where they are.
        slider.SetWithoutEvent(value);
        return slider;
    }

    public static TextInput AddInput(SceneObject parent, string hint, string value = "")
    {
        var frame = AddPanel(parent, "Input", Field);
        var input = frame.SceneObject.Add<TextInput>();
        // Cuts off text that is wider than the field, 18 units in from either side.
        var area = frame.SceneObject.AddRect<RectMask>("Area");
        area.SceneObject.Rect().Fill(18, 0, 18, 0);
        input.Placeholder = AddText(area.SceneObject, hint, color: Quiet);
        input.Text = AddText(area.SceneObject, "");
        input.CaretColor = Bright;
        input.HighlightColor = Bright.WithAlpha(0.35f);
        // Set after Text and Placeholder, because the input shows its value through them.
        input.SetWithoutEvent(value);
        return input;
    }

    /// <summary>
    /// The picture is two radii and 4 units wide, 24 for a radius of 10. With the radius as its
    /// edges the corners keep their shape when stretched, and only the 4 units between them grow.
    /// </summary>
    private static DrawnSprite Box(float radius) => new(new(radius * 2 + 4), canvas =>
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.DrawRoundRect(0, 0, radius * 2 + 4, radius * 2 + 4, radius, radius, paint);
    }, new Edges(radius), $"Box {radius}");
}
