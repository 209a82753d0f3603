using Kelmora.Engine.Interface;

namespace Kelmora.Content.Look;

/// <summary>Puts the parts of a page in their places: <c>page.AddPanel("Purse").At(Corner.TR, 24, 24, 304, 64)</c>.</summary>
public static class Placing
{
    /// <summary>
    /// Fixes a part at a corner of its parent. The distances lead inwards from there; from the middle they lead right and up.
    /// </summary>
    /// <param name="pivot">About this the part turns and grows, in place of the corner.</param>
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

    /// <summary>Spans its parent up to these distances from the edges.</summary>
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

    /// <summary>Spans the width of its parent along its upper edge.</summary>
    public static T AlongTop<T>(this T part, float height, float left = 0, float right = 0, float top = 0) where T : Component
    {
        var rect = (RectTransform)part.Transform;
        rect.SetAnchors(new(0, 1), Vector2.One);
        rect.Pivot = new(0.5f, 1);
        rect.SetOffsets(new(left, -top - height), new(-right, -top));
        return part;
    }

    /// <summary>Spans the width of its parent along its lower edge.</summary>
    public static T AlongBottom<T>(this T part, float height, float left = 0, float right = 0, float bottom = 0) where T : Component
    {
        var rect = (RectTransform)part.Transform;
        rect.SetAnchors(Vector2.Zero, new(1, 0));
        rect.Pivot = new(0.5f, 0);
        rect.SetOffsets(new(left, bottom), new(-right, bottom + height));
        return part;
    }

    /// <summary>What a layout around it gives it: less than 0 leaves that to the part.</summary>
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

    /// <summary>Takes the room that a layout has left.</summary>
    public static T Stretched<T>(this T part, float share = 1) where T : Component
    {
        (part.Get<LayoutElement>() ?? part.SceneObject.Add<LayoutElement>()).Flexible = new(share, share);
        return part;
    }

    internal static Vector2 PointOf(Corner corner) => new((int)corner % 3 * 0.5f, 1 - (int)corner / 3 * 0.5f);
}
