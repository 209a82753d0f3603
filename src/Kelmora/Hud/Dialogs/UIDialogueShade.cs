using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Input;

namespace Kelmora.Hud;

/// <summary>Catches clicks beside a line of dialogue, but only those on bare land. A remark catches no clicks.</summary>
public sealed class UIDialogueShade : Image
{
    public UIDialogueDim? Dim;

    private readonly List<InterfaceHit> _behind = [];
    private bool _isLooking;

    /// <summary>
    /// The last place that was tested, and the result. The test is slow, and the page changes in almost every frame.
    /// </summary>
    private (Vector2 Place, bool TakesHit)? _seen;

    /// <summary>Tests the place under the pointer again, because the land may have moved.</summary>
    protected override void OnFrame()
    {
        if (!Pace.IsDue(this))
            return;
        _seen = null;
        MarkMesh();
    }

    public override bool TakesHit(Vector2 screen)
    {
        if (_isLooking || Dim?.ActiveTemplate?.Instance is not { Parameters.IsRemark: false })
            return false;
        if (_seen?.Place != screen)
            _seen = (screen, IsForBareLand(screen));
        return _seen.Value.TakesHit;
    }

    private bool IsForBareLand(Vector2 screen)
    {
        _isLooking = true;
        InterfaceRay.FindAll(screen, _behind);
        _isLooking = false;
        return _behind is [] || _behind[0].Object!.GetAbove<UXInteractionSurface>() is not null && UIPlay.Instance?.PlayDispatcher?.IsMeant(screen) != true;
    }
}
