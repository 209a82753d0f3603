using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Missions;

public partial class BattleSystem
{
    public enum Results
    {
        None = 0,

        /// <summary>Called; nobody has risen yet.</summary>
        Starting = 1,

        InProgress = 2,

        /// <summary>Nobody is left, and the base draws breath.</summary>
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
            (Segment, Level) = (segment, level);
            Activator = segment.Activators.Length > 0 ? segment.Activators[0] : null;
            TargetSlots = ChooseTargets(segment);
            Strength = Configuration?.GetWaveConfig(level) is { } wave ? segment.GetStrength(wave) : 0;
        }

        /// <summary>The index of its wave.</summary>
        public int Level { get; }

        public virtual BaseSegment? Segment { get; }

        /// <summary>One for each entry of the wave; -1 where there is none.</summary>
        public int[] ZombieSpawnerIds { get; internal set; } = [];

        /// <summary>Who comes, as it was when the battle began.</summary>
        internal WaveConfiguration.ZombieWaveSpawn[] Surges = [];

        /// <summary>The surges that have risen.</summary>
        internal int Risen;

        /// <summary>How many were up, and how beacon and boss stood, when last something happened, and when that was.</summary>
        internal (int Zombies, int Beacon, int? Boss, Vector3? Place) Stand;
        internal float StandTime;

        public EBoss? Boss { get; internal set; }
        public EBaseActivator? Activator { get; }

        /// <summary>How strong the turrets were that stood there when it was called.</summary>
        public double Strength { get; }

        /// <summary>A few things in the base that are worth something.</summary>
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
