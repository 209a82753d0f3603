/*
 * Builds the speech page and adds an Opener that begins a dialogue with one speech of two lines
 * and two answers to it.
 */
using Kelmora.Content.Pages;
using Kelmora.Gui;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>A spoken line with answers; after one is chosen, a line without answers.</summary>
internal static class TalkSheet
{
    public static void Build(SceneObject page)
    {
        var dialogue = (UIDialogue)SpeechPage.Page.Build(page);
        page.Add(new DialogSheet.Opener
        {
            Open = () =>
            {
                // Opening again while the dialogue is active leaves it as it stands instead of
                // starting over.
                if (!dialogue.GetIsActive())
                    dialogue.BeginDialogue(new(null, "Engineer", "Light attracts. That is the trick, and the problem.\nReady? Power up.",
                        ["Let them come.", "One more pea first."]));
            },
        });
    }
}
