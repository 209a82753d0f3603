using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Missions;

public partial class BattleSystem
{
    public enum Results
    {
        None = 0,

        /// <summary>The wave was called, but no sleeper has risen yet.</summary>
        Starting = 1,

        InProgress = 2,

        /// <summary>No sleeper is left, and the base draws breath.</summary>
        Completed = 3,

        Success = 4,
        Failure = 5,
    }

    /// <summary>The last or present battle of one base.</summary>
    public class Instance
    {
        private const int MostTargetSlots = 3;

        private TimedEvent<Results> _result;

        public Instance(BaseSegment segment, int level)
        {
            Segment = segment;
            Level = level;
            Activator = segment.Activators.Length > 0 ? segment.Activators[0] : null;
            TargetSlots = ChooseTargets(segment);
            Strength = Configuration?.GetWaveConfig(level) is { } wave ? segment.GetStrength(wave) : 0;
        }

        /// <summary>The index of the wave.</summary>
        public int Level { get; }

        public virtual BaseSegment? Segment { get; }

        /// <summary>The spawner for each entry of the wave; -1 where there is none.</summary>
        public int[] ZombieSpawnerIds { get; internal set; } = [];

        /// <summary>The surges of the wave, as they were when the battle began.</summary>
        internal WaveConfiguration.ZombieWaveSpawn[] Surges = [];

        /// <summary>How many of the surges have risen.</summary>
        internal int Risen;

        /// <summary>
        /// The number of sleepers and the state of beacon and boss when something last changed. <see cref="StandTime"/> is when that was.
        /// </summary>
        internal (int Zombies, int Beacon, int? Boss, Vector3? Place) Stand;
        internal float StandTime;

        public EBoss? Boss { get; internal set; }
        public EBaseActivator? Activator { get; }

        /// <summary>How strong the turrets of the base were when the wave was called.</summary>
        public double Strength { get; }

        /// <summary>A few buildings of the base that are worth something.</summary>
        public ESlotBuilding[] TargetSlots { get; }

        public virtual Results Result => _result.Value;
        public virtual float TimeSinceResult => _result.TimeSinceEvent;
        public BattleConfiguration? Configuration => Segment?.BattleConfiguration;

        internal bool FramePassesInterval(float interval) => _result.FramePassesInterval(interval);

        internal void SetResult(Results result) => _result.Set(result);

        private static ESlotBuilding[] ChooseTargets(BaseSegment segment)
        {
            var slots = new List<ESlotBuilding>();
            foreach (var slot in segment.Slots)
                if (slot is ESlotBuilding { BoundItem: not null, IsAvailable: true } building)
                    slots.Add(building);
            while (slots.Count > MostTargetSlots)
                slots.RemoveAt(Chance.Range(0, slots.Count));
            return [.. slots];
        }
    }
}
