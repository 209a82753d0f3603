namespace Kelmora.WorldLogic;

/// <summary>
/// Runs a script that can be interrupted, and starts again after a restart of the game. It remembers the lines that the
/// player has read, so that they aren't shown again.
/// </summary>
public interface IScriptOwner
{
    /// <summary>
    /// True while the squad has left the script for something else. Its dialogues are hidden then,
    /// and its timers stand still.
    /// </summary>
    bool IsUnattended { get; }

    bool IsPast(string moment);
    void MarkRead(string line);
}
