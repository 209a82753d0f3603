namespace Kelmora.WorldLogic;

/// <summary>Runs a script that may begin anew in its middle: what was read then is not said again.</summary>
public interface IRemembersLines
{
    /// <summary>Somebody read it before the script began anew, and nothing has happened since that it may answer to.</summary>
    /// <param name="mayComeBack">It reminds the player, or answers to each attempt.</param>
    bool WasReadBefore(string line, bool mayComeBack);

    void MarkRead(string line);
}
