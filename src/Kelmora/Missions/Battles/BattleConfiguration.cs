namespace Kelmora.Missions;

/// <summary>The waves that a base has to hold.</summary>
[StandIn]
public class BattleConfiguration : Asset
{
    public WaveConfiguration?[] Waves = [];

    public WaveConfiguration? GetWaveConfig(int index) => index >= 0 && index < Waves.Length ? Waves[index] : null;
}
