using System.IO;

namespace Kelmora.Engine.Tests;

public sealed class TextsTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("texts").FullName;

    public void Dispose()
    {
        Texts.Clear();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Only_texts_within_the_folder_are_found()
    {
        var content = Directory.CreateDirectory(Path.Combine(_folder, "content", "en"));
        File.WriteAllText(Path.Combine(content.FullName, "hello.txt"), "Hello");
        File.WriteAllText(Path.Combine(_folder, "secret.txt"), "Secret");
        Texts.AddFolder(Path.Combine(_folder, "content"));

        Assert.Equal("Hello", Texts.Find("en/hello"));
        Assert.Null(Texts.Find("en/other"));
        Assert.Null(Texts.Find("../secret"));
        Assert.Null(Texts.Find("en/../../secret"));
        Assert.Null(Texts.Find(Path.Combine(_folder, "secret")));
    }
}
