using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>
/// Animates the parts of a page one after the other when it opens or closes. When the player goes forward they grow from the
/// distance, and when he goes back they come from in front of the screen.
/// </summary>
/// <remarks>The parts must not be in a layout, which would put them back.</remarks>
public sealed class UIMenuAnimation : Component
{
    private const float EntryDuration = 0.5f;
    private const float ExitDuration = 0.3f;
    private const float Stagger = 0.5f;
    private const float FadeFrom = 0.2f;

    public CanvasGroup? Group;
    public RectTransform[] Transforms = [];

    private Vector2[] _offsets = [];

    public UIPage? Page { get; private set; }

    protected override void OnCreate()
    {
        Page = Get<UIPage>();
        _offsets = new Vector2[Transforms.Length];
        for (var i = 0; i < _offsets.Length; i++)
            _offsets[i] = Transforms[i].LocalPosition.AsVector2() - GetAnchorPivotPoint(Transforms[i]);
    }

    protected override void OnAfterFrame()
    {
        if (Page is null)
            return;
        var activation = Page.GetActivation(EntryDuration, ExitDuration);
        if (Group is not null)
        {
            var alpha = Scalar.Clamp01((activation - FadeFrom) / (1 - FadeFrom));
            Group.Alpha = alpha * alpha;
        }
        var isBackward = Page.Manager?.LastNavigation == GUIManager.NavigationDirection.Backward;
        for (var i = 0; i < Transforms.Length; i++)
        {
            var order = i / MathF.Max(Transforms.Length - 1, 1);
            var time = activation - Stagger * (Page.IsActive ? order : 1 - order);
            var left = 1 - Scalar.Clamp01(2 * time);
            Place(i, 1 - left * left * left, isBackward != Page.IsActive);
        }
    }

    private void Place(int index, float arrival, bool isFromDepth)
    {
        var item = Transforms[index];
        item.SceneObject.Active = arrival > float.Epsilon;
        if (!item.SceneObject.Active)
            return;
        var distance = isFromDepth ? 2 - arrival : arrival;
        item.LocalScale = new(1 / distance);
        var place = new Vector3(GetAnchorPivotPoint(item) + _offsets[index], item.LocalPosition.Z);
        if (item.Parent is { } parent && parent != Transform)
            place = parent.PointToLocal(Transform.PointToWorld(Transform.PointToLocal(parent.PointToWorld(place)) / distance));
        else
            place /= distance;
        item.LocalPosition = place;
    }

    /// <summary>The place of the pivot between the anchors, in the space of the parent.</summary>
    private static Vector2 GetAnchorPivotPoint(RectTransform item)
    {
        var rect = (item.Parent as RectTransform)?.Rect ?? default;
        return rect.Min + rect.Size * (item.AnchorMin + (item.AnchorMax - item.AnchorMin) * item.Pivot);
    }
}
