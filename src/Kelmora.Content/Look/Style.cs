using Kelmora.Engine.Interface;
using SkiaSharp;

namespace Kelmora.Content.Look;

/// <summary>Colours, sizes and shapes of every screen, and the parts they are built of.</summary>
public static class Style
{
    public const float Small = 22;
    public const float Normal = 30;
    public const float Large = 44;
    public const float TouchHeight = 88;
    public const float Margin = 24;

    public static readonly Color Panel = Color.Hex(0x11181D, 0.88f);
    public static readonly Color Plain = Color.Hex(0x33434E);
    public static readonly Color Accent = Color.Hex(0x00639E);
    public static readonly Color Amber = Color.Hex(0xDEA600);
    public static readonly Color Ink = Color.Hex(0xEEF3F6);
    public static readonly Color Quiet = Color.Hex(0xA3B3BE);

    /// <summary>The splash covers the page, but not a question that the start has to ask.</summary>
    public const int PageOrder = 100;
    public const int SplashOrder = 200;
    public const int DialogOrder = 300;

    private const float Corner = 10;

    private static readonly Sprite Rounded = new DrawnSprite(new(Corner * 2 + 4), static canvas =>
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.DrawRoundRect(0, 0, Corner * 2 + 4, Corner * 2 + 4, Corner, Corner, paint);
    }, new Edges(Corner), "Panel");

    private static readonly Sprite Outline = new DrawnSprite(new(Corner * 2 + 4), static canvas =>
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true, IsStroke = true, StrokeWidth = 2 };
        canvas.DrawRoundRect(1, 1, Corner * 2 + 2, Corner * 2 + 2, Corner - 1, Corner - 1, paint);
    }, new Edges(Corner), "Outline");

    /// <summary>A panel that stands out from a dark night behind it.</summary>
    public static Image AddBox(this SceneObject parent, string name)
    {
        var box = parent.AddPanel(name, Panel.WithAlpha(0.97f));
        var outline = box.SceneObject.AddRect<Image>("Outline");
        outline.Sprite = Outline;
        outline.Color = Plain;
        outline.IsHitTarget = false;
        outline.RectTransform.Fill();
        return box;
    }

    public static Image AddPanel(this SceneObject parent, string name, Color color)
    {
        var panel = parent.AddRect<Image>(name);
        panel.Sprite = Rounded;
        panel.Color = color;
        return panel;
    }

    /// <summary>A text that fills its parent; the anchor says where in it the text stands.</summary>
    public static Text AddText(this SceneObject parent, string value, float size = Normal, Color? color = null, Vector2? anchor = null)
    {
        var text = parent.AddRect<Text>("Text");
        text.Value = value;
        text.Size = size;
        text.Color = color ?? Ink;
        text.Anchor = anchor ?? new(0, 0.5f);
        text.RectTransform.Fill();
        return text;
    }

    public static Image AddIcon(this SceneObject parent, Sprite sprite, Color? color = null)
    {
        var icon = parent.AddRect<Image>(sprite.Name);
        icon.Sprite = sprite;
        icon.KeepsAspect = true;
        icon.Color = color ?? Ink;
        icon.IsHitTarget = false;
        return icon;
    }

    public static Button AddButton(this SceneObject parent, string label, Color color, out Text text)
    {
        var face = parent.AddPanel(label, color);
        var button = face.SceneObject.Add<Button>();
        text = face.SceneObject.AddText(label, Normal, anchor: new(0.5f, 0.5f));
        button.Labels.Add(text);
        return button;
    }
}
