namespace Kelmora.Bases;

/// <summary>A place to build one building.</summary>
[StandIn]
public class ESlotBuilding : ESlotBase
{
    public string[] KeywordWhitelist = [];
    public int RequiredBaseLevel = -1;

    public bool IsAvailable => RequiredBaseLevel == -1 || Segment?.PoweredLevel >= RequiredBaseLevel;

    public bool HasKeyword(string name) => Array.IndexOf(KeywordWhitelist, name) >= 0;
}
