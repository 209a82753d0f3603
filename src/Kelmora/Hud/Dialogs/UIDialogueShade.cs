using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Input;

namespace Kelmora.Hud;

/// <summary>Takes the presses beside what is said, but for those that are meant for a control or a thing behind it.</summary>
public sealed class UIDialogueShade : Image
{
    public UIDialogueDim? Dim;

    private readonly List<InterfaceHit> behind = [];
    private bool isLooking;

    public override bool TakesHit(Vector2 screen)
    {
        if (isLooking || Dim is not { } dim || dim.WasPressed && dim.IsWhereTheySpeak(screen))
            return !isLooking;
        if (dim.IsNew)
            return false;
        isLooking = true;
        InterfaceRay.FindAll(screen, behind);
        isLooking = false;
        if (behind.Count == 0)
            return true;
        var first = behind[0].Object!;
        return first.GetAbove<UXInteractionSurface>() is null
            ? PointerSystem.FindHandler<IPointerDownHandler>(first) is null
            : dim.WasPressed || UIPlay.Instance?.PlayDispatcher?.IsMeant(screen) != true;
    }
}
