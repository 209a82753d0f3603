namespace Kelmora.Tests.Campaign;

/// <summary>
/// How somebody plays, and how many seconds things cost him. The table was set by a steady player's first twenty minutes: beacon
/// at 1:05, first fuse at 2:30, first wave at 3:30, village at 8:00, third wave at 13:00, second beacon at 18:30.
/// </summary>
internal sealed record Habits(string Name)
{
    /// <summary>Finds a thing that he knows, and clicks or drags it.</summary>
    public const double Click = 2.5;

    /// <summary>Goes through a page of cards or houses, and takes one.</summary>
    public const double Choose = 9;

    /// <summary>Reads a page that lies over the game: a journal, gifts, wages, a reward.</summary>
    public const double Page = 7;

    /// <summary>Looks at something that he never saw before.</summary>
    public const double Marvel = 4;

    /// <summary>Goes from the base to the squad or back, and finds his bearings.</summary>
    public const double Turn = 5;

    /// <summary>Looks around where he came to, and for a way that nobody shows him.</summary>
    public const double Look = 14;

    /// <summary>Is out with the squad, before he wants to know how the bases do.</summary>
    public const double Outing = 240;

    /// <summary>Is in the bases, before he goes out again.</summary>
    public const double Round = 120;

    /// <summary>From one fuse to the next, for who is poor at it.</summary>
    public const double SeldomFuses = 120;

    /// <summary>A line of talk: notices it, and reads so many letters a second.</summary>
    public const double Notice = 1.2, Letters = 17;

    /// <summary>As against all of these.</summary>
    public double Haste { get; init; } = 1;

    /// <summary>Calls a wave as soon as the game lets him, with whatever stands there.</summary>
    public bool IsHasty { get; init; }

    /// <summary>Goes nowhere but where he is sent, and fuses seldom.</summary>
    public bool IsPoor { get; init; }

    /// <summary>Closes the game after so long; 0 for never.</summary>
    public TimeSpan Session { get; init; }

    /// <summary>Until he comes back.</summary>
    public TimeSpan Absence { get; init; } = TimeSpan.FromHours(23);

    public static Habits Steady { get; } = new("steady");
    public static Habits Hasty { get; } = new("hasty") { IsHasty = true, Haste = 0.4 };
    public static Habits Brief { get; } = new("brief") { Session = TimeSpan.FromMinutes(10) };
    public static Habits Poor { get; } = new("poor") { IsPoor = true, Haste = 1.5 };

    /// <summary>Saves, restarts and absences strewn in.</summary>
    public static Habits Restless { get; } = new("restless") { Session = TimeSpan.FromMinutes(25), Absence = TimeSpan.FromMinutes(20) };

    public static Habits Find(string name) => Array.Find([Steady, Hasty, Brief, Poor, Restless], habits => habits.Name == name) ?? Steady;
}
