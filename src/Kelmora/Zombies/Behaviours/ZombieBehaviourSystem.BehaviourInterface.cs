/*
 * Bundles the zombie records, maps, targets and settings that a pass reads, together with its time
 * and random sequence. CreateBehaviourInterface fills the bundle from the systems that the
 * behaviour holds; where one is absent, its fields are null or default, and readers have to check
 * for that.
 */
using Kelmora.Mathematics;
using Kelmora.Terrain;

namespace Kelmora.Zombies;

public abstract partial class ZombieBehaviourSystem
{
    /// <summary>Everything that a behaviour may read in a pass over its zombies.</summary>
    public struct BehaviourInterface
    {
        public NativeArray<ZombieConfiguration> Templates;
        public HTerrainData? Terrain;
        public ZMapSystem.ZombiesMapData? ZombieMap;
        public ZTargetSystem.TargetSystem? Targets;
        public ZombieInfluenceMaps? InfluenceMaps;
        public ZombieObstructions? Obstructions;
        public NativeList<ZombieData> Zombies;
        public ZombieStageManager? StateManager;
        public WorldTime Time;
        public RandomSequence Random;
    }

    /// <summary>
    /// Time and Random both come from the given time, so a bundle fits one pass and is created anew
    /// for the next.
    /// </summary>
    public BehaviourInterface CreateBehaviourInterface(in WorldTime time) => new()
    {
        Templates = ZombieSystem?.TemplateData ?? default,
        Terrain = TerrainSystem,
        ZombieMap = ZombieMapSystem?.ZombieMap,
        Targets = ZombieTargetSystem?.Targets,
        InfluenceMaps = ZombieMapSystem?.InfluenceMaps,
        Obstructions = ZombieMapSystem?.ObstructionsMap,
        Zombies = ZombieSystem?.Zombies ?? default,
        StateManager = ZombieSystem?.StateManager,
        Time = time,
        Random = CreateRandom(time),
    };
}
