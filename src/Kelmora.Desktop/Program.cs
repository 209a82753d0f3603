using Kelmora.Desktop;
using Kelmora.Engine.Devices;

try
{
    using var game = new DesktopGame();
    while (game.Run())
    {
    }
    return 0;
}
catch (GraphicsUnavailableException error)
{
    GameWindow.ShowMessage("Kelmora", error.Message);
    return 1;
}
