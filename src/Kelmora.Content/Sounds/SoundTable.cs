using System.Threading.Tasks;
using Kelmora.Engine.Sound;
using Kelmora.Foundation;

namespace Kelmora.Content.Sounds;

/// <summary>
/// All short sounds of the game, by the names of Sounds.txt: <c>SoundTable.Find("rifle")</c>. Each is an asset of every
/// run; its clips are computed once, beside the frames, and until then it is silent.
/// </summary>
public static class SoundTable
{
    /// <summary>
    /// The prefix of a base's name for the sound of its beacon when it rises. The bells are rung up to the base's own.
    /// </summary>
    public const string BeaconBells = "rung-";

    /// <summary>The prefix of a base's name for the sound when it has held a wave.</summary>
    public const string WonBells = "won-";

    private const float Milliseconds = 0.001f;

    /// <summary>
    /// If a sound is played again within these seconds, it belongs to the same series, and sounds higher.
    /// </summary>
    private const float ClimbSeconds = 0.25f;

    /// <summary>The different pitches of the clips of one sound.</summary>
    private static readonly float[] Shifts = [1, 0.94f, 1.06f, 0.97f, 1.03f, 0.9f];

    /// <summary>
    /// Computes sounds on few threads, because the land and the compiler need the others, and nothing is heard before
    /// the land is visible.
    /// </summary>
    private static readonly ParallelOptions FewThreads = new() { MaxDegreeOfParallelism = Math.Max(Environment.ProcessorCount / 4, 1) };

    private static readonly List<Likeness> Likenesses = [];
    private static readonly List<Row> Rows = Read();
    private static readonly Dictionary<string, AudioClip[]> Clips = [];

    private sealed record Row(
        string Name, Recipe Recipe, float Seconds, bool IsLoop, int Variants, float Peak, float PitchRange, string Group, float Interval, float IntervalRange,
        float Climb);

    /// <summary>
    /// A sound that is another one at a different pitch or volume, with perhaps a third one played after it.
    /// </summary>
    private sealed record Likeness(string Name, string Of, float Pitch, float Volume, string? Then);

    /// <summary>Completes when all clips are computed.</summary>
    public static Task Ready { get; } = Task.Run(static () =>
    {
        Parallel.ForEach(Rows, FewThreads, static row =>
        {
            var clips = new AudioClip[row.Variants];
            for (var i = 0; i < clips.Length; i++)
                clips[i] = MakeClip(row, i);
            lock (Clips)
                Clips.Add(row.Name, clips);
        });
        Music.AddStings(Clips);
    });

    public static AudioClipBundle? Find(string name)
    {
        var sound = Assets.Find<AudioClipBundle>(name);
        if (sound is null)
            Log.Error($"There is no sound \"{name}\".");
        return sound;
    }

    /// <summary>Gives the sounds of this run their clips.</summary>
    public static void Fill()
    {
        foreach (var (name, clips) in Clips)
            if (Assets.Find<AudioClipBundle>(name) is { } bundle)
                bundle.Clips = clips;
        foreach (var (name, other, _, _, _) in Likenesses)
            if (Assets.Find<AudioClipBundle>(name) is { } bundle)
                bundle.Clips = Clips[other];
    }

    internal static void Make()
    {
        foreach (var row in Rows)
            Assets.Add(new AudioClipBundle
            {
                Name = row.Name,
                Mixer = Assets.Find<AudioMixerGroup>(row.Group),
                Volume = new(1, 0.1f),
                Pitch = new(1, row.PitchRange),
                MinimumPlayInterval = row.Interval,
                PlayIntervalRange = row.IntervalRange,
                PitchUp = row.Climb,
                PitchUpCooldown = row.Climb > 0 ? ClimbSeconds : -1,
            });
        foreach (var name in Music.Stings)
            Assets.Add(new AudioClipBundle
            {
                Name = name,
                Mixer = Assets.Find<AudioMixerGroup>(Loudness.Interface),
                MinimumPlayInterval = -1,
                // A beacon that is mended is only heard nearby.
                IsHeardEverywhere = !name.StartsWith(BeaconBells, StringComparison.Ordinal),
                Prefix = name.StartsWith(BeaconBells, StringComparison.Ordinal) ? Find("beacon rises") : null,
                Concurrent = name.StartsWith(WonBells, StringComparison.Ordinal) ? Find("won") : null,
            });
        foreach (var (name, of, pitch, volume, then) in Likenesses)
        {
            var other = Find(of)!;
            Assets.Add(new AudioClipBundle
            {
                Name = name,
                Mixer = other.Mixer,
                Volume = new(volume, 0.1f * volume),
                Pitch = new(pitch, other.Pitch.Range * pitch),
                MinimumPlayInterval = other.MinimumPlayInterval,
                IsHeardEverywhere = other.IsHeardEverywhere,
                Postfix = then is null ? null : Find(then),
            });
        }
        if (Ready.IsCompletedSuccessfully)
            Fill();
    }

    private static AudioClip MakeClip(Row row, int variant)
    {
        var maker = new ClipMaker(row.Seconds, seed: variant + 1, wrap: row.IsLoop);
        row.Recipe.Write(maker, shift: Shifts[variant % Shifts.Length]);
        return maker.Make(row.Name, row.Peak);
    }

    private static List<Row> Read()
    {
        var rows = new List<Row>();
        var (group, interval) = ("", 0f);
        string[] head = [];
        foreach (var line in TextFiles.Lines("Sounds.txt"))
        {
            if (line[0] == '#')
            {
                var chapter = line.Split('|', StringSplitOptions.TrimEntries);
                (group, interval) = (chapter[1], Pitch.Number(chapter[2]));
            }
            else if (line.IndexOf(" = ", StringComparison.Ordinal) is > 0 and var equals)
            {
                var words = line[(equals + 3)..].Split('|', StringSplitOptions.TrimEntries);
                Likenesses.Add(new(line[..equals], words[0], Pitch.Number(words[1]), Pitch.Number(words[2]), words.Length > 3 ? words[3] : null));
            }
            else if (line[0] != ' ')
            {
                head = line.Split('|', StringSplitOptions.TrimEntries);
            }
            else
            {
                var pause = head.Length > 6 ? head[6].Split(" to ") : [];
                var least = pause.Length > 0 ? Pitch.Number(pause[0]) : interval;
                var isLoop = head[1].StartsWith("loop ", StringComparison.Ordinal);
                rows.Add(new(
                    head[0], new Recipe(line), Pitch.Number(isLoop ? head[1].AsSpan(5) : head[1]) * Milliseconds, isLoop, int.Parse(head[2]),
                    Pitch.Number(head[3]), Pitch.Number(head[4]), group, least, pause.Length > 1 ? Pitch.Number(pause[1]) - least : 0,
                    head.Length > 7 ? Pitch.Number(head[7]) : 0));
            }
        }
        return rows;
    }
}
