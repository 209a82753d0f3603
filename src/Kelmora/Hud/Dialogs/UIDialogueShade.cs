using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Input;

namespace Kelmora.Hud;

/// <summary>Takes the presses beside what is said that would be for bare land. A remark leaves them all alone.</summary>
public sealed class UIDialogueShade : Image
{
    public UIDialogueDim? Dim;

    private readonly List<InterfaceHit> _behind = [];
    private bool _isLooking;

    /// <summary>Where it looked last, and what it found. To search the land takes long, and much on the page moves in every frame.</summary>
    private (Vector2 Place, bool TakesHit)? _seen;

    /// <summary>The pointer looks again, though only the land has moved.</summary>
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
