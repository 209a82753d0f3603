namespace Kelmora.Engine.Tests;

/// <summary>
/// Started by a test as a process of its own: commits preferences, saying each number, until it is killed, or says whether
/// it gets a folder for itself. Started by a person with "gallery", it opens the gallery of the interface; with a folder as
/// well, it saves the pictures of all sheets there, or of those named.
/// </summary>
internal static class Program
{
    private static void Main(string[] arguments)
    {
        if (arguments is ["gallery"])
        {
            Interface.Gallery.GalleryWindow.Open();
            return;
        }
        if (arguments is ["gallery", var folder, .. var sheets])
        {
            Interface.Gallery.GalleryPictures.SaveAll(folder, sheets);
            return;
        }
        if (arguments is ["claim", var claimed])
        {
            Preferences.Open(claimed);
            Console.WriteLine(Preferences.Claim());
            return;
        }
        Preferences.Open(arguments[0]);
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

    public static string SaveOf(int number) => new((char)('a' + number % 26), 20_000 + number);
}
