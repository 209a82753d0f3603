/*
 * Checks the animator on a small figure whose body has an arm and a leg. Soldier builds the
 * controller: layer 0 turns the leg by walking or falling, and layer 1 turns the arm by aiming,
 * shooting or striking. The tests set parameters, let time pass with Run and Step, and then read
 * states, joint rotations or the events that Ears wrote down. Expected numbers follow from the
 * clip lengths, angles and stride in Soldier, so a change there changes them.
 */
using Kelmora.Engine.Animation;

namespace Kelmora.Engine.Tests.Animation;

public sealed class AnimatorTests : TestWorld
{
    private readonly Animator _animator;
    private readonly Ears _ears;
    private readonly Transform _arm;
    private readonly Transform _leg;

    public AnimatorTests()
    {
        var figure = Scene.Add("figure");
        _ears = figure.Add<Ears>();
        // The clips in Soldier find their joints by the names "Arm" and "Leg", so the names here
        // must match.
        var body = new SceneObject("Body", figure);
        _arm = new SceneObject("Arm", body).Transform;
        _leg = new SceneObject("Leg", body).Transform;
        _animator = figure.Add<Animator>();
        _animator.Controller = Soldier();
    }

    [Fact]
    public void All_shots_of_a_burst_are_played()
    {
        // The shots come 0.1 seconds apart while the clip lasts 0.18, so each trigger arrives
        // during the previous shot and has to start the state again.
        for (var shot = 0; shot < 3; shot++)
        {
            _animator.SetTrigger("Shoot");
            Run(0.1);
        }
        Run(1);
        Assert.Equal(["Shoot 1", "Shoot 1", "Shoot 1"], _ears.Heard);
        // With no trigger left, the last shot reaches its end and changes back to Idle.
        Assert.Equal("Idle", _animator.GetCurrentState(1).Name);
    }

    [Fact]
    public void A_held_switch_repeats_its_state_and_strikes_once_a_round()
    {
        _animator.SetBool("Melee", true);
        Run(2.2);
        // A round lasts 0.6 seconds and strikes at 0.3, so 2.2 seconds hold the strikes at 0.3,
        // 0.9, 1.5 and 2.1.
        Assert.Equal(["Melee 0", "Melee 0", "Melee 0", "Melee 0"], _ears.Heard);
        _animator.SetBool("Melee", false);
        Run(0.5);
        Assert.Equal("Idle", _animator.GetCurrentState(1).Name);
    }

    [Fact]
    public void A_state_that_fades_in_is_the_next_one_until_only_it_is_seen()
    {
        Run(0.1);
        _animator.SetBool("Dead", true);
        // Two steps end within the fade of 0.2 seconds, so both states are still in play.
        Step(2);
        Assert.Equal(("Walk", "Dead", "Uncontrollable"), (_animator.GetCurrentState(0).Name, _animator.GetNextState(0).Name, _animator.GetNextState(0).Tag));
        Run(1);
        // After the fade there is no next state, which shows as a name hash of 0.
        Assert.Equal(("Dead", 0), (_animator.GetCurrentState(0).Name, _animator.GetNextState(0).NameHash));
        // The fall does not loop, so the leg stays at its last key of 90 degrees.
        Assert.Equal(90, Turn.Between(_leg.LocalRotation, Quaternion.Identity), 0.5f);
    }

    [Fact]
    public void A_layer_moves_only_the_joints_of_its_clips_and_only_by_its_weight()
    {
        _animator.SetFloat("Speed", 1);
        _animator.SetLayerWeight(1, 0.5f);
        Run(0.25);
        // Idle holds the arm at 60 degrees, and a weight of 0.5 leaves 30.
        Assert.Equal(30, Turn.Between(_arm.LocalRotation, Quaternion.Identity), 0.5f);
        // A quarter of a second at speed 1 covers an eighth of the stride of 2, so the leg stands
        // at 40 * sin(45°), about 28 degrees. The upper layer has no clip for the leg and must not
        // weaken this.
        Expect.More(Turn.Between(_leg.LocalRotation, Quaternion.Identity), 20);
    }

    // A round of the walk covers two units; while the walk is half faded in, it covers half as much.
    [Theory]
    [InlineData(0.5f, 1)]
    [InlineData(1, 1)]
    [InlineData(3, 3)]
    public void The_steps_of_a_walk_follow_the_distance(float speed, float rounds)
    {
        _animator.SetFloat("Speed", speed);
        Run(2);
        // At speed 0.5 the stride is 1, and 2 seconds cover 1 unit: one round. At speed 3 the walk
        // is fully faded in, and 6 units over a stride of 2 make three rounds.
        Assert.Equal(rounds, _animator.GetCurrentState(0).NormalizedTime, 0.05f);
    }

    [Fact]
    public void Parameters_and_states_that_are_missing_do_no_harm()
    {
        _animator.SetBool("Floating", true);
        _animator.SetTrigger("Wave");
        _animator.Play("Wave");
        _animator.SetLayerWeight(7, 1);
        Run(0.1);
        Assert.False(_animator.Has("Wave"));
        // A layer that does not exist answers with an empty state instead of throwing.
        Assert.Equal(("Walk", 0), (_animator.GetCurrentState(0).Name, _animator.GetCurrentState(7).NameHash));
        Scene.Add("without a controller").Add<Animator>().SetTrigger("Shoot");
        Step();
    }

    [Fact]
    public void A_new_controller_goes_on_with_the_states_that_both_have()
    {
        _animator.SetFloat("Speed", 1);
        Run(1);
        _animator.Controller = Soldier();
        Step();
        // One second at speed 1 is half of the stride of 2. The second controller has state
        // objects of its own, so the place in the walk must be carried over to them.
        Assert.Equal(0.5f, _animator.GetCurrentState(0).NormalizedTime, 0.05f);
        _animator.Controller = new AnimatorController("Still");
        Step();
        // The new controller has no clip for the leg, so the joint must return to its rest pose.
        Assert.Equal(Quaternion.Identity, _leg.LocalRotation);
    }

    [Fact]
    public void A_copy_of_a_moving_figure_knows_its_pose_at_rest()
    {
        _animator.SetFloat("Speed", 1);
        Run(0.25);
        // The leg is turned at this moment. The copy must not take that rotation for its rest
        // pose, or it would stay bent under the empty controller.
        var copy = Template.Instantiate(_animator);
        copy.Controller = new AnimatorController("Still");
        Step();
        Assert.Equal(Quaternion.Identity, copy.Transform.Find("Body/Leg")!.LocalRotation);
    }

    private static AnimatorController Soldier()
    {
        var moves = new AnimatorController("Soldier").Add("Speed", ParameterKind.Float).Add("Dead", ParameterKind.Bool)
            .Add("Melee", ParameterKind.Bool).Add("Shoot", ParameterKind.Trigger);
        var body = moves.AddLayer("Body");
        // Speed blends from standing at 0 to walking at 1. The sine starts and ends a round at
        // zero, so the loop has no jump.
        var walk = body.State("Walk").Blend("Side", "Speed",
            (new AnimationClip("Stand", 3, true).Turn("Leg", (0, default)), 0, 0),
            (new AnimationClip("Walk", 1, true) { Stride = 2 }.Turn("Leg", share => new(40 * MathF.Sin(share * MathF.Tau), 0, 0)), 0, 1));
        var dead = body.State("Dead", new AnimationClip("Fall", 0.5f).Turn("Leg", (0, default), (0.5f, new(90, 0, 0))), "Uncontrollable");
        body.ChangeFromAny(dead, 0.2f).When("Dead");
        body.Change(dead, walk).Unless("Dead");

        var upper = moves.AddLayer("Upper body", 0);
        var idle = upper.State("Idle", new AnimationClip("Aim", 1, true).Turn("Arm", (0, new(60, 0, 0))));
        var shoot = upper.State("Shoot", new AnimationClip("Shoot", 0.18f).Turn("Arm", (0, new(70, 0, 0))).Tell(0, "Shoot", 1));
        // The strike is told at 0.3 seconds, when the arm reaches 90 degrees; no value is given,
        // and Ears hears 0.
        var melee = upper.State("Melee", new AnimationClip("Melee", 0.6f, true).Turn("Arm", (0, default), (0.3f, new(90, 0, 0))).Tell(0.3f, "Melee"));
        upper.ChangeFromAny(shoot, 0.05f).When("Shoot");
        upper.Change(shoot, idle, 0.05f).AtEnd();
        upper.ChangeFromAny(melee).When("Melee");
        upper.Change(melee, idle).Unless("Melee");
        return moves;
    }

    private sealed class Ears : Component, IAnimationEvents
    {
        public readonly List<string> Heard = [];

        public void OnAnimationEvent(string name, int value) => Heard.Add($"{name} {value}");
    }
}
