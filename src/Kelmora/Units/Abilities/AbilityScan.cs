/*
 * Each use opens a radar in the world's ZombieIndicatorRenderer and, if there is a template, a
 * visual that grows with it. InvokeAbility starts the scan and adds it to a list; one
 * World.OnUpdate callback, released when the list runs empty, widens the scans in each frame and
 * disposes a scan after 10 seconds or when its world is gone.
 */
using Kelmora.Foundation;
using Kelmora.Zombies;

namespace Kelmora.Units;

/// <summary>Shows the zombies around a place for a while.</summary>
public sealed class AbilityScan : Ability
{
    private const float FullRange = 15;

    public SceneObject? ScanTemplate;
    public AudioClipBundle? Sound_Begin;

    private readonly List<Instance> _instances = [];
    private UpdateBinding _updateBinding;

    public sealed class Instance : IDisposable
    {
        public const float Duration = 10;

        private const int NoRadar = -1;
        private const float FirstRange = 1;
        private const float GrowTime = 0.5f;

        private ZombieIndicatorRenderer? _radars;

        public World? World { get; private set; }
        public float Range { get; private set; }
        public float BeginTime { get; private set; }
        public float EndTime => BeginTime + Duration;
        public int ZombieRadarId { get; private set; } = NoRadar;
        public SceneObject? Visuals { get; set; }

        public void Begin(World world, Vector3 target, float range)
        {
            World = world;
            Range = range;
            BeginTime = Clock.Time;
            // Without a renderer the id stays NoRadar, and Update then grows only the visuals.
            _radars = world.SceneObject.GetBelow<ZombieIndicatorRenderer>();
            ZombieRadarId = _radars?.CreateRadar(target.XZ(), FirstRange, revealInLOS: true) ?? NoRadar;
        }

        /// <summary>Widens the radar until it has its full range.</summary>
        public void Update()
        {
            // The share applies to what is left from the current range, not from the first one:
            // from 1 toward 15, a share of 0.5 gives 8, and another 0.5 gives 11.5.
            var share = Easing.StatefulPowerOut(GrowTime).Evaluate(Clock.Time - BeginTime, Clock.FrameTime);
            // The index is looked up from the id in each frame; a negative one means that there is
            // no such radar.
            if (_radars.IsAlive() && _radars.GetRadarIndex(ZombieRadarId) is >= 0 and var index)
            {
                var radar = _radars.GetRadar(index);
                var range = Scalar.Lerp(radar.Range, Range, share);
                if (range != radar.Range)
                    _radars.SetRadar(index, radar with { Range = range });
                Show(range);
            }
            else
            {
                // With no radar to hold the current range, the scale of the visuals serves as its
                // memory.
                Show(Scalar.Lerp(Visuals?.Transform.LocalScale.X ?? 0, Range, share));
            }
        }

        public void Dispose()
        {
            if (_radars.IsAlive())
                _radars.RemoveRadar(ZombieRadarId);
            ZombieRadarId = NoRadar;
            Visuals?.Destroy();
            Visuals = null;
        }

        private void Show(float range)
        {
            if (Visuals.IsAlive())
                Visuals.Transform.LocalScale = new Vector3(range);
        }
    }

    public override bool InvokeAbility(World world, Squad? source, Vector3 target)
    {
        var scan = new Instance();
        scan.Begin(world, target, FullRange);
        _instances.Add(scan);
        if (!_updateBinding.IsValid)
            _updateBinding = World.OnUpdate.Register(0, Update);
        if (ScanTemplate.IsAlive())
        {
            scan.Visuals = Template.Instantiate(ScanTemplate, world.SceneObject);
            scan.Visuals.Transform.Position = target + Vector3.UnitY;
            // Equals FirstRange, so that visuals and radar grow from the same size; without a
            // radar, growth starts from this value.
            scan.Visuals.Transform.LocalScale = Vector3.One;
        }
        Sound_Begin.Begin().SetPosition(target).Play();
        return true;
    }

    /// <summary>Drops the radars when the run of the game ends.</summary>
    protected override void OnUnload()
    {
        _instances.Clear();
        _updateBinding.Dispose();
    }

    private void Update()
    {
        for (var i = 0; i < _instances.Count;)
        {
            var scan = _instances[i];
            // A scan begun at time 100 is widened until just before 110 and removed in the first
            // frame from then on.
            if (scan.World.IsAlive() && Clock.Time < scan.EndTime)
            {
                scan.Update();
                i++;
                continue;
            }
            scan.Dispose();
            _instances.RemoveAt(i);
        }
        if (_instances.Count == 0)
            _updateBinding.Dispose();
    }
}
