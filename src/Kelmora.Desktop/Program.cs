using System.IO;
using System.Reflection;
using System.Runtime;
using System.Runtime.InteropServices;
using Kelmora.Content;
using Kelmora.Content.Look;
using Kelmora.Desktop;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;

const string Usage = """
    Kelmora                  plays the game
    Kelmora --picture FILE   saves the first picture of a new game's land as PNG and ends
    Kelmora --help           says this
    """;

string? path = null;
switch (args)
{
    case []:
        break;
    case ["--help" or "-h"]:
        Console.WriteLine(Usage);
        return 0;
    case ["--picture", var file]:
        path = file;
        try
        {
            // This only checks that the file can be written. It stays as it was, or absent, until there is a picture.
            var isNew = !File.Exists(path);
            File.OpenWrite(path).Dispose();
            if (isNew)
                File.Delete(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Console.Error.WriteLine($"No picture can be saved there: {error.Message}");
            return 2;
        }
        break;
    default:
        Console.Error.WriteLine(Usage);
        return 2;
}

LogFile? log = null;
try
{
    if (path is null)
    {
        Preferences.OpenForUser("Kelmora");
        if (!Preferences.Claim())
        {
            GameWindow.ShowMessage("Kelmora", "Kelmora is running already. Two games would write over each other's save.");
            return 1;
        }
        log = LogFile.Open(Preferences.Folder!);
        // The runtime records what it compiles until the game ends. At the next start, another thread compiles that in
        // advance.
        ProfileOptimization.SetProfileRoot(Preferences.Folder!);
        ProfileOptimization.StartProfile("start.profile");
    }
    else
    {
        GameWindow.DoWithoutScreen();
    }
    using var game = new DesktopGame();
    if (log is not null)
    {
        Log.Message($"Kelmora {Assembly.GetExecutingAssembly().GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion}, "
            + $"{RuntimeInformation.OSDescription}, {GraphicsDevice.Current.Description}");
        Log.ShowsMessages = false;
    }
    game.Window.SetIcon(Emblem.DrawIcon());

    // These signals come when the player logs out, interrupts the game, or closes its terminal. The game then ends as
    // if its window was closed, so it saves.
    using var ending = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Leave);
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Leave);
    using var hangup = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Leave);

    game.Window.Lost += () =>
    {
        Log.Message("The player's session ends.");
        FrameLoop.TellQuit();
        Preferences.Finish();
        log?.Dispose();
        Environment.Exit(path is null ? 0 : 1);
    };

    while (game.Run())
        if (path is not null && AuthoredWorld.IsInView)
        {
            var picture = game.TakePicture();
            while (!picture.IsCompleted && game.Run())
            {
            }
            picture.Result.SavePng(path);
            return 0;
        }
    // The window was closed before there was a picture.
    return path is null ? 0 : 1;
}
catch (GraphicsUnavailableException error)
{
    GameWindow.ShowMessage("Kelmora", error.Message);
    return 1;
}
catch (Exception error)
{
    // The log beside the saves contains the exception that ends the game.
    Log.Exception(error);
    if (path is null)
        GameWindow.ShowMessage("Kelmora", $"An error has ended the game. It is described in log.txt, in the folder {Preferences.Folder}.");
    throw;
}
finally
{
    Preferences.Finish();
    log?.Dispose();
}

static void Leave(PosixSignalContext signal)
{
    signal.Cancel = true;
    Application.Quit();
}
