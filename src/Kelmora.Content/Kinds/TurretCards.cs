/*
 * Maps the id of a turret kind to the text and the icon of its card, with a fallback in both
 * switches, so that an unlisted id doesn't throw.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;

namespace Kelmora.Content.Kinds;

/// <summary>What the store's card of a turret shows besides its numbers.</summary>
internal static class TurretCards
{
    /// <summary>
    /// The key is the Id of a row in Turrets, such as "sling", not its name, "Slingshot". An
    /// unlisted id, or null, gives an empty text; "greatlamp" does so too, though it has an icon
    /// below.
    /// </summary>
    public static string Says(string id) => id switch
    {
        "popgun" => "Shoots peas. Hard ones.",
        "stapler" => "For documents. Many documents.",
        "nailer" => "Long nails, short temper.",
        "sprinkler" => "Waters everybody, on the hour.",
        "foghorn" => "Says one word. Loudly.",
        "welder" => "Joins what was never apart.",
        "sling" => "Large stones, thrown with care.",
        "arclamp" => "Do not touch. Not even for luck.",
        "thresher" => "Turns, rattles, means well.",
        "search" => "Finds them, and keeps finding.",
        "sunlamp" => "Noon, at any hour.",
        _ => "",
    };

    /// <summary>
    /// Ids without an icon of their own, such as "riveter", get the general turret.
    /// </summary>
    public static Sprite IconOf(string id) => id switch
    {
        "popgun" => Icons.Popgun,
        "stapler" => Icons.Stapler,
        "nailer" => Icons.Nailer,
        "sprinkler" => Icons.Sprinkler,
        "foghorn" => Icons.Foghorn,
        "welder" => Icons.Welder,
        "sling" => Icons.Slingshot,
        "arclamp" => Icons.ArcLamp,
        "thresher" => Icons.Thresher,
        "search" => Icons.Searchlight,
        "sunlamp" => Icons.Sunlamp,
        "greatlamp" => Icons.GreatLamp,
        _ => Icons.Turret,
    };
}
