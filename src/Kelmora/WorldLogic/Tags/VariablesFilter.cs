namespace Kelmora.WorldLogic;

/// <summary>Chooses things by their tags.</summary>
[StandIn]
public class VariablesFilter : Asset
{
    public string[] Values = [];
}
