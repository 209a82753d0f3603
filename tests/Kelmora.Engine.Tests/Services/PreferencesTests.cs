using System.Diagnostics;
using System.IO;
using System.Text.RegularExpressions;

namespace Kelmora.Engine.Tests;

public sealed class PreferencesTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("preferences").FullName;

    public PreferencesTests() => Preferences.Open(_folder);

    public void Dispose()
    {
        Preferences.Open(null);
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Flushed_values_are_there_in_the_next_run()
    {
        var save = "Meta{1F::}" + new string('ü', 50_000);
        Preferences.SetString("P/Save", save);
        Preferences.SetString("Name", "Ann\n\"B\"");
        Preferences.SetInt("LangOvr", -3);
        Preferences.SetFloat("MusicVol", 1);
        Assert.True(Preferences.Flush());
        Preferences.SetInt("LangOvr", 7);

        Preferences.Open(_folder);

        Assert.Equal(save, Preferences.GetString("P/Save"));
        Assert.Equal("Ann\n\"B\"", Preferences.GetString("Name"));
        Assert.Equal(-3, Preferences.GetInt("LangOvr", 5));
        Assert.Equal(1, Preferences.GetFloat("MusicVol", -1));
        Assert.Null(Preferences.GetString("Other"));
        Assert.Equal(5, Preferences.GetInt("Other", 5));
    }

    [Fact]
    public void A_deleted_long_text_is_gone_and_leaves_no_file()
    {
        Preferences.SetString("save", new string('x', 5000));
        Preferences.Flush();
        Preferences.SetString("save", null);
        Preferences.Flush();

        Preferences.Open(_folder);

        Assert.False(Preferences.Has("save"));
        Assert.Single(Directory.GetFiles(_folder));
    }

    [Fact]
    public void A_text_with_one_wrong_character_is_missing_and_kept_aside()
    {
        Preferences.SetString("save", new string('x', 5000));
        Preferences.Flush();
        var file = Directory.GetFiles(_folder, "save*").Single();
        File.WriteAllText(file, new string('x', 4999) + "y");

        Preferences.Open(_folder);

        Assert.True(Preferences.Has("save"));
        Assert.Null(Preferences.GetString("save"));
        Assert.EndsWith("y", File.ReadAllText(file + ".damaged"));
    }

    [Fact]
    public void Long_texts_outlive_a_lost_index()
    {
        Preferences.SetString("save", new string('x', 5000));
        Preferences.Flush();
        File.Delete(Path.Combine(_folder, "preferences.json"));

        Preferences.Open(_folder);
        Preferences.SetInt("a", 1);
        Preferences.Flush();
        Preferences.Open(_folder);

        Assert.Equal(5000, Preferences.GetString("save")!.Length);
    }

    [Fact]
    public void A_small_change_leaves_the_long_texts_alone()
    {
        Preferences.SetString("save", new string('x', 5000));
        Preferences.Flush();
        var file = Directory.GetFiles(_folder, "save*").Single();
        File.WriteAllText(file, "touched");

        Preferences.SetFloat("MusicVol", 0.5f);
        Preferences.Flush();

        Assert.Equal("touched", File.ReadAllText(file));
    }

    [Fact]
    public void An_uncompleted_commit_changes_nothing()
    {
        Preferences.SetInt("a", 1);
        using (Preferences.Begin())
        {
            Preferences.SetInt("a", 2);
            Preferences.Flush();
        }
        Preferences.Flush();

        Assert.Equal(1, Preferences.GetInt("a"));
        Preferences.Open(_folder);
        Assert.Equal(1, Preferences.GetInt("a"));
    }

    [Fact]
    public void A_commit_that_cannot_be_written_returns_false_and_changes_nothing()
    {
        Preferences.SetInt("a", 1);
        Preferences.Flush();
        Directory.CreateDirectory(Path.Combine(_folder, "preferences.json.new"));

        using var log = new LogRecorder();
        using var commit = Preferences.Begin();
        Preferences.SetInt("a", 2);

        Assert.False(commit.Complete());
        Assert.Equal(1, Preferences.GetInt("a"));
        Assert.Single(log.Errors);
    }

    [Fact]
    public async Task A_save_waits_until_another_program_lets_go_of_the_index()
    {
        // On Windows another program can lock the file; elsewhere only a folder in its place has the same effect.
        var taken = Directory.CreateDirectory(Path.Combine(_folder, "preferences.json"));
        Preferences.SetInt("a", 1);
        var save = Preferences.BeginFlush();
        await Task.Delay(200, TestContext.Current.CancellationToken);
        Assert.False(save.IsCompleted);
        taken.Delete();
        Assert.True(await save);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{ \"Integers\": { \"a\"")]
    [InlineData("{ \"Integers\": null }")]
    [InlineData("null")]
    public void A_damaged_index_is_set_aside_and_the_saved_games_survive(string content)
    {
        var save = new string('x', 150); // About as short as the save of a new game.
        Preferences.SetString("save", save);
        Preferences.SetInt("a", 1);
        Preferences.Flush();
        File.WriteAllText(Path.Combine(_folder, "preferences.json"), content);

        using var log = new LogRecorder();
        log.Expect("set aside");
        Preferences.Open(_folder);

        Assert.Equal(0, Preferences.GetInt("a"));
        Assert.Equal(save, Preferences.GetString("save"));
        Assert.Equal(content, File.ReadAllText(Directory.GetFiles(_folder, "*.damaged").Single()));
        Assert.Single(log.Errors);

        // The player may close the game before it writes again.
        Preferences.Open(_folder);
        Assert.Equal(save, Preferences.GetString("save"));
    }

    [Theory]
    [InlineData("\"Files\"", "\"Fimes\"")]
    [InlineData("\"save\": \"save=", "\"save \": \"save=")]
    [InlineData("\"save\": \"save=", "\"save\": \"sbve=")]
    [InlineData("\"Whole\"", "\"Whore\"")]
    public void One_wrong_letter_in_the_index_loses_no_saved_game(string right, string wrong)
    {
        var save = new string('x', 150);
        Preferences.SetString("save", save);
        Preferences.SetInt("a", 1);
        Preferences.Flush();
        var index = Path.Combine(_folder, "preferences.json");
        var whole = File.ReadAllText(index);
        // The index of earlier versions has no checksum.
        foreach (var text in (string[])[whole, Regex.Replace(whole, ",\\s*\"Whole\".*", "")])
        {
            File.WriteAllText(index, text.Replace(right, wrong));
            using var log = new LogRecorder();
            log.Expect("set aside");
            for (var start = 0; start < 3; start++)
            {
                Preferences.Open(_folder);
                Assert.Equal(save, Preferences.GetString("save"));
                Assert.Equal(1, Preferences.GetInt("a"));
            }
            Preferences.SetInt("b", 1);
            Preferences.Flush();
            Preferences.Open(_folder);
            Assert.Equal(save, Preferences.GetString("save"));
        }
    }

    [Fact]
    public void Files_that_are_deleted_while_the_program_runs_are_written_again()
    {
        Preferences.SetString("backup", new string('x', 150));
        Preferences.Flush();
        Directory.Delete(_folder, recursive: true);
        Preferences.SetString("save", new string('y', 150));
        Assert.True(Preferences.Flush());

        Preferences.Open(_folder);
        Assert.Equal(new string('x', 150), Preferences.GetString("backup"));
    }

    [Fact]
    public void A_text_that_is_lost_with_the_index_is_reported_as_missing()
    {
        Preferences.SetString("save", new string('x', 150));
        Preferences.SetInt("a", 1);
        Preferences.Flush();
        File.Delete(Directory.GetFiles(_folder, "save=*").Single());
        var index = Path.Combine(_folder, "preferences.json");
        File.WriteAllText(index, File.ReadAllText(index).Replace("\"a\"", "\"b\""));

        using var log = new LogRecorder();
        log.Expect("set aside");
        log.Expect("cannot be read");
        Preferences.Open(_folder);

        Assert.True(Preferences.Has("save"));
        Assert.Null(Preferences.GetString("save"));
    }

    [Fact]
    public void Commits_reach_the_disk_in_their_order_and_without_waiting()
    {
        for (var number = 1; number <= 50; number++)
        {
            using var commit = Preferences.Begin();
            Preferences.SetString("backup", Preferences.GetString("save"));
            Preferences.SetString("save", Program.SaveOf(number));
            _ = commit.BeginComplete();
        }
        Preferences.Open(_folder);

        Assert.Equal(Program.SaveOf(50), Preferences.GetString("save"));
        Assert.Equal(Program.SaveOf(49), Preferences.GetString("backup"));
        Assert.Equal(3, Directory.GetFiles(_folder).Length);
    }

    [Fact]
    public void Only_another_program_keeps_this_one_from_its_folder()
    {
        Assert.True(Preferences.Claim());
        using (var other = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["claim", _folder]) { RedirectStandardOutput = true })!)
            Assert.Equal("False", other.StandardOutput.ReadLine());

        // With a file in its place there is no folder to protect, and the game can be played.
        var file = Path.Combine(_folder, "file");
        File.WriteAllText(file, "");
        Preferences.Open(file);
        Assert.True(Preferences.Claim());
    }

    [Fact]
    public void A_killed_process_leaves_the_old_state_or_the_new_one()
    {
        var random = new Random(1);
        var lastSaid = 0;
        for (var round = 0; round < 25; round++)
        {
            using var child = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["save", _folder]) { RedirectStandardOutput = true })!;
            lastSaid = int.Parse(child.StandardOutput.ReadLine()!);
            System.Threading.Thread.Sleep(random.Next(20));
            child.Kill();
            while (child.StandardOutput.ReadLine() is { Length: > 0 } said && int.TryParse(said, out var number)) lastSaid = number;
            child.WaitForExit();

            using var log = new LogRecorder();
            Preferences.Open(_folder);
            var found = Preferences.GetInt("number");
            Assert.InRange(found, lastSaid, lastSaid + 1);
            Assert.Equal(Program.SaveOf(found), Preferences.GetString("save"));
            if (found > 1) Assert.Equal(Program.SaveOf(found - 1), Preferences.GetString("backup"));
            Assert.Empty(log.Errors);

            // After a loss of the index, any of these files might be taken for the save.
            foreach (var text in Directory.GetFiles(_folder, "*=*.txt").Select(File.ReadAllText))
                Assert.True(text.Length > 20_000 && text == Program.SaveOf(text.Length - 20_000));
        }
    }
}
