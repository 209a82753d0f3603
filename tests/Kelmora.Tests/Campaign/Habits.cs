namespace Kelmora.Tests.Campaign;

/// <summary>
/// How a player plays, and how many seconds his actions take. The table was set by a steady player's first twenty minutes: beacon
/// at 1:05, first fuse at 2:30, first wave at 3:30, village at 8:00, third wave at 13:00, second beacon at 18:30.
/// </summary>
internal sealed record Habits(string Name)
{
    /// <summary>Seconds to find a thing that the player knows, and to click or drag it.</summary>
    public const double Click = 2.5;

    /// <summary>Seconds to go through a page of cards or buildings, and to take one.</summary>
    public const double Choose = 9;

    /// <summary>Seconds to read a page that lies over the game: a journal, gifts, wages, a reward.</summary>
    public const double Page = 7;

    /// <summary>Seconds to look at something new.</summary>
    public const double Marvel = 4;

    /// <summary>Seconds to change from the base to the squad or back.</summary>
    public const double Turn = 5;

    /// <summary>Seconds to look around in a new place for a way that no mark shows.</summary>
    public const double Look = 14;

    /// <summary>Seconds that the player is out with the squad before he looks after the bases.</summary>
    public const double Outing = 240;

    /// <summary>Seconds that the player is in the bases before he goes out again.</summary>
    public const double Round = 120;

    /// <summary>Seconds from one fuse to the next, for a poor player.</summary>
    public const double SeldomFuses = 120;

    /// <summary>Seconds to notice a spoken line, and the number of letters that a player reads in a second.</summary>
    public const double Notice = 1.2, Letters = 17;

    /// <summary>A factor for the time of all actions.</summary>
    public double Haste { get; init; } = 1;

    /// <summary>Whether the player calls a wave as soon as the game lets him, with the turrets that are there.</summary>
    public bool IsHasty { get; init; }

    /// <summary>Whether the player only goes where he is sent, and seldom fuses.</summary>
    public bool IsPoor { get; init; }

    /// <summary>The time after which the player closes the game; 0 for never.</summary>
    public TimeSpan Session { get; init; }

    /// <summary>The time until the player comes back.</summary>
    public TimeSpan Absence { get; init; } = TimeSpan.FromHours(23);

    public static Habits Steady { get; } = new("steady");
    public static Habits Hasty { get; } = new("hasty") { IsHasty = true, Haste = 0.4 };
    public static Habits Brief { get; } = new("brief") { Session = TimeSpan.FromMinutes(10) };
    public static Habits Poor { get; } = new("poor") { IsPoor = true, Haste = 1.5 };

    /// <summary>Saves, restarts and absences happen often.</summary>
    public static Habits Restless { get; } = new("restless") { Session = TimeSpan.FromMinutes(25), Absence = TimeSpan.FromMinutes(20) };

    public static Habits Find(string name) => Array.Find([Steady, Hasty, Brief, Poor, Restless], habits => habits.Name == name) ?? Steady;
}
