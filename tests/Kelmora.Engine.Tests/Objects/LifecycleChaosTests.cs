/*
 * Stress-tests the component life cycle with seeded random interference. Each Rebel tracks its own
 * state in flags, checks them at the start of a callback, and then calls Rebels(), which may pick
 * any component of the run and switch, move, copy or destroy it, so callbacks nest inside
 * callbacks. The static lists All and Wrongs and the counter _depth connect the components with
 * the test. The test goes through the seeds and stops at the first one that leaves an entry in
 * Wrongs.
 */
namespace Kelmora.Engine.Tests;

/// <summary>Components that switch, move, copy and destroy each other at random, in the middle of any callback.</summary>
public sealed class LifecycleChaosTests : IDisposable
{
    /// <summary>
    /// Copying stops once this many components were constructed for a seed; destroyed ones count
    /// too, as they stay in All.
    /// </summary>
    private const int Most = 200;

    private static readonly List<Rebel> All = [];
    private static readonly List<string> Wrongs = [];
    private static int _depth;

    private readonly TestWorld _world = new();

    public void Dispose() => _world.Dispose();

    private sealed class Rebel : Component
    {
        private bool _isCreated, _isEnabled, _isGone, _hadFirst;

        public Rebel() => All.Add(this);

        /// <summary>
        /// A component that never woke is owed no OnDestroy, so it counts as ended.
        /// </summary>
        public bool HasEnded => _isGone || !_isCreated;

        protected override void OnCreate()
        {
            Expect(!_isCreated && !_isEnabled && !_isGone, "created");
            // The flag changes before Rebels() runs, because that can lead straight back into a
            // callback of this same component.
            _isCreated = true;
            Rebels();
        }

        protected override void OnEnable()
        {
            Expect(_isCreated && !_isEnabled && !_isGone && IsLive, "enabled");
            _isEnabled = true;
            Rebels();
        }

        protected override void OnFirstFrame()
        {
            Expect(_isEnabled && !_hadFirst && IsLive, "first frame");
            _hadFirst = true;
            Rebels();
        }

        protected override void OnFrame()
        {
            Expect(_isEnabled && _hadFirst && IsLive, "frame");
            Rebels();
        }

        protected override void OnAfterFrame()
        {
            Expect(_isEnabled && _hadFirst && IsLive, "after frame");
            Rebels();
        }

        protected override void OnDisable()
        {
            Expect(_isEnabled && !_isGone, "disabled");
            _isEnabled = false;
            Rebels();
        }

        protected override void OnDestroy()
        {
            Expect(_isCreated && !_isEnabled && !_isGone && !this.IsAlive(), "destroyed");
            _isGone = true;
            Rebels();
        }

        private void Expect(bool isRight, string call)
        {
            // Noted instead of thrown, so the run goes on; the flags in the text are those from
            // before this callback.
            if (!isRight)
                Wrongs.Add($"{InstanceId} {call}: created {_isCreated}, enabled {_isEnabled}, first {_hadFirst}, gone {_isGone}, live {IsLive}");
        }
    }

    private static void Rebels()
    {
        // Actions happen at depths 0 to 5 only, and there in about 30% of the calls, so the
        // nesting ends.
        if (_depth > 5 || Chance.Float() > 0.3f)
            return;
        _depth++;
        var victim = All[Chance.Range(0, All.Count)];
        var other = All[Chance.Range(0, All.Count)].SceneObject;
        switch (Chance.Range(0, 10))
        {
            case 0: victim.SceneObject.Active = !victim.SceneObject.Active; break;
            case 1: victim.Enabled = !victim.Enabled; break;
            case 2: victim.SceneObject.Active = true; break;
            case 3: victim.Enabled = true; break;
            // Moving an object below itself or its own descendant would close a loop, so such a
            // draw does nothing.
            case 4 when !IsAbove(victim.Transform, other.Transform): victim.Transform.SetParent(other.Transform); break;
            case 5 when All.Count < Most: Template.Instantiate(victim, other.IsAlive() ? other : null); break;
            // The second draw makes destruction rarer: 0.1 × 0.3 is 3% of the actions for each
            // kind, and 0.1 × 0.05 is 0.5% for replacing the scenes.
            case 6 when Chance.Float() < 0.3f: victim.SceneObject.Destroy(); break;
            case 7 when Chance.Float() < 0.3f: victim.SceneObject.DestroyNow(); break;
            case 8 when Chance.Float() < 0.3f: victim.Destroy(); break;
            case 9 when Chance.Float() < 0.05f: Scenes.ReplaceAll(0); break;
        }
        _depth--;
    }

    private static bool IsAbove(Transform above, Transform? below)
    {
        // The walk starts at the object itself, so a transform counts as above itself.
        for (; below is not null; below = below.Parent)
            if (below == above)
                return true;
        return false;
    }

    [Fact]
    public void Every_component_gets_its_callbacks_in_order_whatever_happens_in_them()
    {
        for (var seed = 0; seed < 2000 && Wrongs.Count == 0; seed++)
        {
            Chance.Seed(seed);
            All.Clear();
            var scene = Scenes.Create("chaos");
            for (var i = 0; i < 8; i++)
            {
                var root = new SceneObject(i.ToString());
                root.Add<Rebel>();
                new SceneObject("child", root).Add<Rebel>();
                scene.Add(root);
            }
            _world.Step(6);
            Scenes.Clear();
            // Objects marked by Destroy() get OnDestroy at the end of a frame, so one more must
            // pass before the check.
            _world.Step();
            if (All.Find(rebel => !rebel.HasEnded) is { } left)
                Wrongs.Add($"{left.InstanceId} was never destroyed");
            if (Wrongs.Count > 0)
                Wrongs.Insert(0, $"seed {seed}");
        }
        Assert.Empty(Wrongs);
        Assert.Empty(_world.Log.Errors);
    }
}
