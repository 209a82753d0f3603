using Kelmora.Engine.Interface;

namespace Kelmora.Content.Look;

public static partial class Style
{
    private static readonly Vector2 LeftMiddle = new(0, 0.5f);
    private static readonly Vector2 UpperLeft = new(0, 1);

    /// <summary>A text that fills its parent and breaks its lines there; the anchor says where in it the text stands.</summary>
    public static Text AddText(this SceneObject parent, string value, float size = Normal, Color? color = null, Vector2? anchor = null)
    {
        var text = parent.AddRect<Text>("Text");
        text.Value = value;
        text.Size = size;
        text.Color = color ?? Ink;
        text.Anchor = anchor ?? LeftMiddle;
        text.RectTransform.Fill();
        return text;
    }

    /// <summary>A name or a number: one line, which becomes smaller before it is cut off with "…".</summary>
    public static Text AddName(this SceneObject parent, string value, float size = Normal, Color? color = null, Corner side = Corner.L)
    {
        var text = parent.AddText(value, size, color, Placing.PointOf(side));
        text.IsBold = true;
        text.Wraps = false;
        text.SmallestSize = MathF.Min(size, Small);
        return text;
    }

    /// <summary>An explanation, with as many lines as there is room for.</summary>
    public static Text AddNote(this SceneObject parent, string value, Color? color = null)
    {
        var text = parent.AddText(value, Small, color ?? Quiet, UpperLeft);
        text.SmallestSize = Small;
        return text;
    }
}
