namespace Kelmora.Tests.Campaign;

/// <summary>How somebody plays.</summary>
internal sealed record Habits(string Name)
{
    /// <summary>Seconds from one deed to the next.</summary>
    public double Pace { get; init; } = 1;

    /// <summary>Calls a wave as soon as the game lets him, with whatever stands there.</summary>
    public bool IsHasty { get; init; }

    /// <summary>Closes the game after so long; 0 for never.</summary>
    public TimeSpan Session { get; init; }

    /// <summary>Until he comes back.</summary>
    public TimeSpan Absence { get; init; } = TimeSpan.FromHours(23);

    public static Habits Steady { get; } = new("steady") { Pace = 2 };
    public static Habits Hasty { get; } = new("hasty") { IsHasty = true, Pace = 0.5 };
    public static Habits Brief { get; } = new("brief") { Session = TimeSpan.FromMinutes(10) };

    /// <summary>Saves, restarts and absences strewn in.</summary>
    public static Habits Restless { get; } = new("restless") { Session = TimeSpan.FromMinutes(25), Absence = TimeSpan.FromMinutes(20) };

    public static Habits Find(string name) => Array.Find([Steady, Hasty, Brief, Restless], habits => habits.Name == name) ?? Steady;
}
