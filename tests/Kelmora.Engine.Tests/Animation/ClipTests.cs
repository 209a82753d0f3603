/*
 * Checks how animation clips, the player that runs them and the timeline behave when sampled or
 * run for a known time. The first two tests call Sample directly, so their results follow from the
 * keys alone. The others let the TestWorld base class run its scene, and Shots counts the marks
 * that the player sends to components on its own object.
 */
using Kelmora.Engine.Animation;

namespace Kelmora.Engine.Tests.Animation;

public sealed class ClipTests : TestWorld
{
    [Fact]
    public void A_clip_moves_parts_by_path_or_name()
    {
        var crate = Scene.Add("crate");
        var lid = new SceneObject("Lid", new SceneObject("Box", crate)).Transform;
        // The ease is linear so that values between keys are plain shares: at 1.5 of 2 seconds the
        // turn is -100 * 0.75 = -75 degrees, and the move is halfway from 1 to 3, so 2. The track
        // for "Missing" finds no part and must not disturb the rest.
        var clip = new AnimationClip("Open", 2) { Ease = KeyEase.Linear }
            .Turn("Box/Lid", (0, default), (2, new(-100, 0, 0)))
            .Move("Lid", (1, new(0, 1, 0)), (2, new(0, 3, 0)))
            .Scale("Missing", (0, Vector3.One));
        clip.Sample(crate.Transform, 1.5f);
        Assert.Equal(75, Turn.Between(lid.LocalRotation, Quaternion.Identity), 0.1f);
        Assert.Equal(2, lid.LocalPosition.Y, 0.01f);
        // Time 9 is past the end of a clip that does not loop, so the last key holds.
        clip.Sample(crate.Transform, 9);
        Assert.Equal(3, lid.LocalPosition.Y, 0.01f);
    }

    [Fact]
    public void A_wheel_turns_all_the_way_round()
    {
        var mill = Scene.Add("mill");
        var wheel = new SceneObject("Wheel", mill).Transform;
        var clip = new AnimationClip("Spin", 1, loops: true).Turn("Wheel", share => new(0, 0, 360 * share));
        for (var i = 0; i < 8; i++)
        {
            // Starting at 3 puts each sample in a later pass of the one-second loop. Only the
            // fraction counts: i = 3 gives a share of 0.375, so 135 degrees.
            clip.Sample(mill.Transform, 3 + i / 8f);
            Expect.Less(Turn.Between(wheel.LocalRotation, Turn.Euler(0, 0, i * 45)), 0.5f);
        }
    }

    [Fact]
    public void The_player_reports_its_marks_once_for_each_pass()
    {
        var turret = Scene.Add("turret");
        var shots = turret.Add<Shots>();
        var player = turret.Add<ClipPlayer>();
        player.Clip = new AnimationClip("Shoot", 0.5f).Turn("Barrel", (0, default)).Tell(0, "Shoot", 3);
        player.Restart();
        Run(0.2);
        // The mark at time 0 was already told in the first pass, so only a restart may tell it
        // again, giving two in all.
        player.Restart();
        Run(1);
        Assert.Equal(2, shots.Count);
        // Time runs on past the clip's length of 0.5 after completion.
        Assert.True(player.IsComplete && player.Time > 0.9f);
        player.Pause();
        player.Time = 0;
        Run(0.2);
        // Neither the time nor the mark at 0 may move while the player is paused.
        Assert.Equal((2, 0), (shots.Count, player.Time));
    }

    [Theory]
    [InlineData(TimelineEnd.None, false)]
    [InlineData(TimelineEnd.Hold, true)]
    public void A_finished_timeline_keeps_its_time_at_the_end(TimelineEnd end, bool playsOn)
    {
        var stage = Scene.Add("stage");
        var boat = new SceneObject("Boat", stage);
        var curtain = new SceneObject("Curtain", stage);
        var timeline = stage.Add<Timeline>();
        timeline.EndMode = end;
        timeline.Add(boat.Transform, new AnimationClip("Sail", 2) { Ease = KeyEase.Linear }.Move("", (0, default), (2, new(0, 0, 8))), start: 1)
            .Add(curtain, 0, 1);
        timeline.Play();
        Assert.True(curtain.IsLive);
        // The clip starts at 1, so at time 2 it is one second in and the boat is at 8 * 1/2 = 4.
        // The curtain's span from 0 to 1 is over.
        Run(2, 15);
        Assert.Equal((4, false), ((int)MathF.Round(boat.Transform.LocalPosition.Z), curtain.IsLive));
        // Seven seconds in all pass the end at 1 + 2 = 3, where the time must stop in both modes.
        Run(5, 15);
        Assert.Equal((3f, playsOn, 8f), (timeline.Time, timeline.IsPlaying, boat.Transform.LocalPosition.Z));
    }

    private sealed class Shots : Component, IAnimationEvents
    {
        public int Count;

        /// <summary>
        /// A wrong value adds 100, so it cannot pass for a correct count.
        /// </summary>
        public void OnAnimationEvent(string name, int value) => Count += value == 3 ? 1 : 100;
    }
}
