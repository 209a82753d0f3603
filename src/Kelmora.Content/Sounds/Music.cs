using System.Threading.Tasks;
using Kelmora.Engine.Sound;

namespace Kelmora.Content.Sounds;

/// <summary>
/// The loops for a base, for the land and for battles, and the short pieces between them. They are written in
/// Music.txt.
/// </summary>
public static class Music
{
    private static readonly Dictionary<string, Score> Scores = Read();

    /// <summary>
    /// How many seconds a tune is longer than the loop below it. Because of that, the two meet differently in each
    /// round, and begin together again only after twenty minutes.
    /// </summary>
    private const float TuneIsLongerBy = 5;

    // Each piece is computed once, when it is first asked for, on another thread.
    public static Task<AudioClip> Base => field ??= Task.Run(static () => Scores["base"].Play("ground"));
    public static Task<AudioClip> Explore => field ??= Task.Run(static () => Scores["explore"].Play("ground"));
    public static Task<AudioClip> Battle => field ??= Task.Run(static () => Scores["battle"].Play("ground", "voice"));

    /// <summary>The tune that is played over <see cref="Base"/>.</summary>
    public static Task<AudioClip> BaseTune => field ??= Task.Run(static () => PlayTune("base"));

    /// <summary>The tune that is played over <see cref="Explore"/>.</summary>
    public static Task<AudioClip> ExploreTune => field ??= Task.Run(static () => PlayTune("explore"));

    /// <summary>The bells of all bases, to be heard over the base's loop at the end of the game.</summary>
    public static Task<AudioClip> Bells => field ??= Task.Run(static () => Scores["base"].Play("bells"));

    /// <summary>The names of the short pieces. They are sounds like others.</summary>
    internal static IEnumerable<string> Stings
    {
        get
        {
            foreach (var score in Scores.Values)
                if (!score.IsLoop)
                    yield return score.Name;
        }
    }

    internal static void AddStings(Dictionary<string, AudioClip[]> clips)
    {
        var voices = new Dictionary<(Recipe, float, float), AudioClip>();
        foreach (var name in Stings)
            clips.Add(name, [Scores[name].Play(voices)]);
    }

    private static AudioClip PlayTune(string name)
    {
        var score = Scores[name];
        return (score with { Beats = score.Beats + (int)MathF.Round(TuneIsLongerBy / score.BeatSeconds) }).Play("voice");
    }

    private static Dictionary<string, Score> Read()
    {
        var scores = new Dictionary<string, Score>();
        var instruments = new Dictionary<string, Recipe>();
        Score? score = null;
        foreach (var line in TextFiles.Lines("Music.txt"))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words[0] == "instrument")
            {
                instruments.Add(words[1], new Recipe(line[(line.IndexOf(words[1], StringComparison.Ordinal) + words[1].Length)..]));
            }
            else if (line[0] != ' ')
            {
                var beat = 60 / Pitch.Number(words[2]);
                score = new Score(words[1], words[0] == "loop", beat, int.Parse(words[3]) * int.Parse(words[4]), Pitch.Number(words[5]));
                scores.Add(score.Name, score);
            }
            else
            {
                var notes = Array.IndexOf(words, "=") + 1;
                var width = notes > 4 ? Pitch.Number(words[3]) : 0;
                score!.Lines.Add(ReadLine(words[0], instruments[words[1]], Pitch.Number(words[2]), width, words.AsSpan(notes)));
            }
        }
        return scores;
    }

    private static Score.Line ReadLine(string layer, Recipe instrument, float level, float width, ReadOnlySpan<string> words)
    {
        var notes = new List<Score.Note>();
        var at = 0f;
        var (phrase, phraseStart, last) = (0, 0f, 0..0);
        var lastStart = 0f;
        foreach (var word in words)
        {
            if (word == "|")
            {
                (last, lastStart) = (phrase..notes.Count, phraseStart);
                (phrase, phraseStart) = (notes.Count, at);
                continue;
            }
            if (word == "%")
            {
                var shift = phraseStart - lastStart;
                for (var i = last.Start.Value; i < last.End.Value; i++)
                    notes.Add(notes[i] with { Start = notes[i].Start + shift });
                at += shift;
                continue;
            }
            var colon = word.IndexOf(':');
            var beats = colon < 0 ? 1 : Pitch.Number(word.AsSpan(colon + 1));
            var names = colon < 0 ? word : word[..colon];
            if (names != "-")
                notes.Add(new(Array.ConvertAll(names.Split('+'), static name => Pitch.Parse(name).Value), at, beats));
            at += beats;
        }
        return new(layer, instrument, level, width, notes, at);
    }
}
