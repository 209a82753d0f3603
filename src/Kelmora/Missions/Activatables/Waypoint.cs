/*
 * Holds mission notes as plain data, namely a kind, ids, texts and icons, with no behaviour of its
 * own.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Missions;

/// <summary>A note that an author leaves where a mission leads. The game does not read it.</summary>
public sealed class Waypoint : Component
{
    public WayPointType waypointType = WayPointType.MoveTo;
    public List<string> specialNotes = [];
    public string missionID = "";
    public string waypointID = "";
    public List<string> startedDialogue = [];
    public List<string> completedDialogue = [];
    public List<string> requirements = [];
    public List<string> rewards = [];
    public Sprite? startIcon;
    public Sprite? moveIcon;
    public Sprite? clearIcon;
    public Sprite? interactIcon;
    public Sprite? buildIcon;
    public Sprite? researchIcon;

    /// <summary>
    /// The numbers are written out, so a new kind can be inserted anywhere without shifting the
    /// others. Changing a number alters the meaning of values stored as numbers.
    /// </summary>
    public enum WayPointType
    {
        Start = 0,
        MoveTo = 1,
        ClearArea = 2,
        Interact = 3,
        Build = 4,
        Research = 5,
    }
}
