using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>Puts marks and hints above the page that their control lies on.</summary>
internal static class PageLayers
{
    /// <param name="home">The layer of the mark when it belongs to no page; found by the first call.</param>
    /// <param name="control">The control that the mark belongs to; null for a place on the land.</param>
    public static void JoinPageOf(this Transform mark, Transform? control, ref Transform? home)
    {
        home ??= mark.Parent;
        var layer = home;
        for (var at = control as RectTransform; home?.Parent is { } root && at is not null; at = at.Parent as RectTransform)
            if (ReferenceEquals(at.Parent, root))
                layer = at;
        mark.SetParent(layer);
    }
}
