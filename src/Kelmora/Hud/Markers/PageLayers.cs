using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>Marks and hints lie over the land's pages. Those at a control on a page that covers these lie on that.</summary>
internal static class PageLayers
{
    /// <param name="home">Where it lies otherwise; found by the first call.</param>
    /// <param name="control">What it is about, if that is a control.</param>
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
