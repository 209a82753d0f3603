/*
 * Reacts to a change of the page, before and after it. The beginning clears away what the last
 * slide left, and the end saves or restores the new tab's anchors, from which the slides in Step
 * are then worked out, and rearranges the tab buttons.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

partial class GUITabManager
{
    protected override void NotifyTransitionBegin(UIPage? oldPage, UIPage? newPage)
    {
        // A page that still slides out after the last change is hidden at once.
        if (LastActive.IsAlive() && LastActive != Active)
            Rest(LastActive);
        base.NotifyTransitionBegin(oldPage, newPage);
    }

    /// <summary>Only switches the object on, because the frame has to stay visible until it has closed.</summary>
    protected override void UpdateEnabledState()
    {
        // Switching off is left to UpdateTabOpenEase, which does it at the end of the closing if
        // AutoDisable is set.
        if (Active is not null)
            SceneObject.Active = true;
    }

    protected override void NotifyTransitionEnd(UIPage? oldPage, UIPage? newPage)
    {
        if (IsOccludeUI)
            SetOpaque(newPage is UITab);
        if (newPage is not null)
            foreach (var sibling in Siblings)
                if (sibling.IsAlive())
                    sibling.RevertToEntry();
        if (newPage is UITab tab)
        {
            // The anchors have to be saved before a slide first shifts them. When the frame opens
            // again from closed, they are put back, as no slide may run that would set them.
            if (tab.RTInfo is null)
                tab.RTInfo = new(tab.rectTransform);
            else if (oldPage is null)
                tab.rectTransform.SetAnchors(tab.RTInfo.AnchorMin, tab.RTInfo.AnchorMax);
        }
        RaiseNavigation(oldPage, newPage);
        MoveButtons((oldPage as UITab)?.TabConfig.Button, (newPage as UITab)?.TabConfig.Button);
        if (TabMask is not null)
            TabMask.Enabled = true;
        // Opening and closing last 0.2 s, so only a change between two pages can have no duration
        // and hide the old one here.
        if (DurationOf(GetActiveEaseFunction()) <= 0 && oldPage.IsAlive() && oldPage != newPage)
            Rest(oldPage);
    }

    private void MoveButtons(Button? old, Button? now)
    {
        if (ActiveTabIndex >= 0)
        {
            // The old button moves first, because moving it to the front afterwards could push the
            // new one off its place.
            if (old.IsAlive())
                old.Transform.SiblingIndex = 0;
            if (now.IsAlive())
                now.Transform.SiblingIndex = ActiveTabIndex;
        }
        else if (ActiveTabIndex == HiddenButton)
        {
            if (old.IsAlive())
                old.SceneObject.Active = true;
            if (now.IsAlive())
                now.SceneObject.Active = false;
        }
        if (SelectedMarker is not null && now.IsAlive())
            SelectedMarker.Position = now.Transform.Position;
    }
}
