namespace Kelmora.Missions;

/// <summary>The waves that a base has to hold, one for each of its levels.</summary>
public class BattleConfiguration : Component
{
    public WaveConfiguration?[] Waves = [];

    /// <summary>The wave for a level. The last one serves all higher levels.</summary>
    public WaveConfiguration? GetWaveConfig(int level) => Waves.Length == 0 ? null : Waves[Math.Clamp(level, 0, Waves.Length - 1)];
}
