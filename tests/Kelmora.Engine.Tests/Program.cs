using Xunit.Runner.InProc.SystemConsole;

namespace Kelmora.Engine.Tests;

/// <summary>
/// Runs the tests. Started by one of them as a process of its own, it says whether it gets a folder for itself ("claim"), or
/// commits preferences there, saying each number, until it is killed ("save"). Started by a person with "gallery", it opens
/// the gallery of the interface; with a folder as well, it saves the pictures of all sheets there, or of those named.
/// </summary>
internal static class Program
{
    private static Task<int> Main(string[] arguments)
    {
        switch (arguments)
        {
            case ["gallery"]:
                Interface.Gallery.GalleryWindow.Open();
                break;
            case ["gallery", var folder, .. var sheets]:
                Interface.Gallery.GalleryPictures.SaveAll(folder, sheets);
                break;
            case ["claim", var folder]:
                Preferences.Open(folder);
                Console.WriteLine(Preferences.Claim());
                break;
            case ["save", var folder]:
                SaveWithoutEnd(folder);
                break;
            default:
                return ConsoleRunner.Run(arguments);
        }
        return Task.FromResult(0);
    }

    public static string SaveOf(int number) => new((char)('a' + number % 26), 20_000 + number);

    private static void SaveWithoutEnd(string folder)
    {
        Preferences.Open(folder);
        for (var number = Preferences.GetInt("number") + 1; ; number++)
        {
            using var commit = Preferences.Begin();
            Preferences.SetString("backup", Preferences.GetString("save"));
            Preferences.SetString("save", SaveOf(number));
            Preferences.SetInt("number", number);
            commit.Complete();
            Console.WriteLine(number);
        }
    }
}
