namespace Kelmora.WorldLogic;

/// <summary>Runs a script that may begin anew in its middle: what was read then is not said again.</summary>
public interface IRemembersLines
{
    /// <summary>Somebody read it before the script began anew.</summary>
    bool WasReadBefore(string line);

    void MarkRead(string line);
}
