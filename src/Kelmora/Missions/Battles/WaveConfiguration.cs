namespace Kelmora.Missions;

/// <summary>One wave, and what a base needs before it may begin.</summary>
[StandIn]
public class WaveConfiguration : Asset
{
    public int RequiredTurretLevel;
}
