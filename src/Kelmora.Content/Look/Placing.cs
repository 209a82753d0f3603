using Kelmora.Engine.Interface;

namespace Kelmora.Content.Look;

/// <summary>Puts the parts of a page in their places: <c>page.AddPanel("Purse").At(Corner.TR, 24, 24, 304, 64)</c>.</summary>
public static class Placing
{
    /// <summary>
    /// Fixes a part at a corner of its parent. The distances lead inwards from there; from the middle they lead right and up.
    /// </summary>
    /// <param name="pivot">The point about which the part turns and grows, if that isn't the corner.</param>
    public static T At<T>(this T part, Corner corner, float x, float y, float width, float height, Corner? pivot = null) where T : Component
    {
        part.SceneObject.At(corner, x, y, width, height, pivot);
        return part;
    }

    /// <inheritdoc cref="At{T}"/>
    public static SceneObject At(this SceneObject part, Corner corner, float x, float y, float width, float height, Corner? pivot = null)
    {
        var point = PointOf(corner);
        var inwards = new Vector2(point.X > 0.5f ? -x : x, point.Y > 0.5f ? -y : y);
        part.Rect().At(point, inwards, new(width, height), pivot is { } about ? PointOf(about) : null);
        return part;
    }

    /// <summary>Makes a part fill its parent, up to these distances from the edges.</summary>
    public static T Fill<T>(this T part, float left = 0, float bottom = 0, float right = 0, float top = 0) where T : Component
    {
        ((RectTransform)part.Transform).Fill(left, bottom, right, top);
        return part;
    }

    /// <inheritdoc cref="Fill{T}"/>
    public static SceneObject Fill(this SceneObject part, float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        part.Rect().Fill(left, bottom, right, top);
        return part;
    }

    /// <summary>Makes a part as wide as its parent, along the upper edge.</summary>
    public static T AlongTop<T>(this T part, float height, float left = 0, float right = 0, float top = 0) where T : Component
    {
        var rect = (RectTransform)part.Transform;
        rect.SetAnchors(new(0, 1), Vector2.One);
        rect.Pivot = new(0.5f, 1);
        rect.SetOffsets(new(left, -top - height), new(-right, -top));
        return part;
    }

    /// <summary>Makes a part as wide as its parent, along the lower edge.</summary>
    public static T AlongBottom<T>(this T part, float height, float left = 0, float right = 0, float bottom = 0) where T : Component
    {
        var rect = (RectTransform)part.Transform;
        rect.SetAnchors(Vector2.Zero, new(1, 0));
        rect.Pivot = new(0.5f, 0);
        rect.SetOffsets(new(left, bottom), new(-right, bottom + height));
        return part;
    }

    /// <summary>Sets the size that a layout gives to a part. A value below 0 leaves it to the part.</summary>
    public static T Sized<T>(this T part, float width, float height) where T : Component
    {
        part.SceneObject.Sized(width, height);
        return part;
    }

    /// <inheritdoc cref="Sized{T}"/>
    public static SceneObject Sized(this SceneObject part, float width, float height)
    {
        (part.Get<LayoutElement>() ?? part.Add<LayoutElement>()).Preferred = new(width, height);
        return part;
    }

    /// <summary>Gives a part the room that a layout has left.</summary>
    public static T Stretched<T>(this T part, float share = 1) where T : Component
    {
        (part.Get<LayoutElement>() ?? part.SceneObject.Add<LayoutElement>()).Flexible = new(share, share);
        return part;
    }

    internal static Vector2 PointOf(Corner corner) => new((int)corner % 3 * 0.5f, 1 - (int)corner / 3 * 0.5f);
}
