/*
 * Shows several dialogs of the game at the same time, which works because each gets a small screen
 * with a manager and a dim ground of its own. Build makes the pages first and then adds an Opener
 * to the sheet's page, whose action fills and opens them each time the sheet is enabled.
 */
using Kelmora.Content.Look;
using Kelmora.Content.Pages;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>The game's dialogs, each over a part of the screen of its own.</summary>
internal static class DialogSheet
{
    private const float Scale = 0.6f;

    public static void Build(SceneObject page)
    {
        var sheet = Sheet.On(page);
        var confirm = Add(sheet, "A question", ConfirmPage.Page);
        var message = Add(sheet, "A message", MessagePage.Page);
        var long_ = Add(sheet, "The longest texts", ConfirmPage.Page);
        var income = Add(sheet, "Income", IdleIncomePage.Page);
        page.Add(new Opener
        {
            Open = () =>
            {
                confirm.Begin("Sell the mint", "You get 66 coins back for it. What it has made stays yours.", null, "Sell");
                message.Begin("Beacon", "The next wave comes with the night.", null);
                // Title, text and button are all far too long on purpose; the sentence is repeated
                // 12 times with spaces between.
                long_.Begin("An exceedingly long title that no dialog was ever made for",
                    string.Join(' ', Enumerable.Repeat("Light attracts. That is the trick, and the problem.", 12)),
                    null, "Yes, I really want to do that now");
                income.Show();
            },
        });
    }

    private static T Add<T>(Sheet sheet, string heading, Page<T> page) where T : Component
    {
        var screen = sheet.Add(heading).AddRect("Screen").Fill();
        screen.Transform.LocalScale = new(Scale);
        var manager = screen.Add(new DialogBoxManager { AutoDisable = false, BackAction = GUIManager.BackActions.Entry });
        // Negative insets let the dim ground reach 60 units past the screen on each side, which is
        // 36 on the sheet after the scale of 0.6.
        var dim = screen.AddRect<Image>("Dim").Fill(-60, -60, -60, -60);
        dim.Color = Style.Dim;
        dim.SceneObject.Add<Button>().Clicked += manager.TapDim;
        dim.SceneObject.Get<Button>()!.Colors = Style.Unmoved;
        manager.DimPanel = dim;
        // The cast hands the caller the page's own type, whose Begin or Show the opener calls
        // later. It throws if the built page is not a T.
        return (T)page.Build(screen);
    }

    /// <summary>Opens the dialogs of a sheet whenever the sheet is shown.</summary>
    internal sealed class Opener : Component
    {
        public Action? Open;

        /// <summary>
        /// Open is read when the posted call runs, not when it is posted, and nothing happens if it
        /// is null then.
        /// </summary>
        protected override void OnEnable() => MainThread.Post(() => Open?.Invoke());
    }
}
