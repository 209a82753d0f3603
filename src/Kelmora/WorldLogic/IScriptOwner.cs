namespace Kelmora.WorldLogic;

/// <summary>Runs a script that may be left in its middle, and begins anew after a restart of the game: nobody reads a line of it twice.</summary>
public interface IScriptOwner
{
    /// <summary>Everybody has turned to something else: it says nothing, and its clocks stand still.</summary>
    bool IsUnattended { get; }

    bool IsPast(string moment);
    void MarkRead(string line);
}
