using System.Runtime.InteropServices;
using Kelmora.Content;
using Kelmora.Desktop;
using Kelmora.Engine.Devices;

// Kelmora.Desktop                  plays the game
// Kelmora.Desktop --picture FILE   saves the first picture of a new game's land as PNG and ends
try
{
    var path = args is ["--picture", var file] ? file : null;
    if (path is null)
        Preferences.OpenForUser("Kelmora");
    using var game = new DesktopGame();
    // Texts could not be read in a smaller one.
    game.Window.LimitSize(960, 540);

    // The player logs out, or interrupts it: that ends the game like closing its window, so it saves.
    using var ending = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Leave);
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Leave);

    while (game.Run())
        if (path is not null && AuthoredWorld.IsInView)
        {
            var picture = game.TakePicture();
            while (!picture.IsCompleted && game.Run())
            {
            }
            picture.Result.SavePng(path);
            break;
        }
    return 0;
}
catch (GraphicsUnavailableException error)
{
    GameWindow.ShowMessage("Kelmora", error.Message);
    return 1;
}

static void Leave(PosixSignalContext signal)
{
    signal.Cancel = true;
    Application.Quit();
}
