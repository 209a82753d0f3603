using Kelmora.Content.Models;
using Kelmora.Rendering;
using Kelmora.Zombies;

namespace Kelmora.Tests.Rendering;

public sealed class AnimationBundleTests : TestWorld
{
    [Theory]
    [InlineData(WrapMode.Loop, 1.25f, 1)]
    [InlineData(WrapMode.PingPong, 1.5f, 2)]
    [InlineData(WrapMode.Once, 7, 4)]
    [InlineData(WrapMode.ClampForever, float.NaN, 4)]
    [InlineData((WrapMode)3, 2, 8)]
    public void A_time_becomes_a_frame(WrapMode mode, float time, float frame) =>
        Assert.Equal(frame, new AnimationBundle.Animation { Frames = new float[5], WrapMode = mode }.GetFrameByTimeN(time), 0.0001f);

    [Fact]
    public void One_animation_blends_into_the_next()
    {
        var bundle = Make([0, 1, 2], [3, 4, 5, 6]);
        using var data = AnimationBundle.NativeAnimationData.Allocate();
        Assert.Equal((0, 2), (data.PackAnimations(Make([0], [1])), data.PackAnimations(bundle)));
        var state = new AnimationBundle.AnimationState { AnimationOffset = 2, AnimationId = 1, TimeN = -1 };
        Assert.Equal(2.5f / 7, data.ResolveFrame(state), 0.0001f);
        state.Update(0.05f, data.Animations);
        Assert.Equal(-0.5f, state.TimeN);
        Assert.Equal(3f / 7, data.ResolveFrame(state), 0.0001f);
        state.Update(0.2f, data.Animations);
        Assert.Equal(0, state.TimeN);
        state.Update(1, data.Animations);
        Assert.Equal(5f / 7, data.ResolveFrame(state), 0.0001f);
    }

    // The shader reads the places of the joints from the texture, exact to the step of one byte.
    [Fact]
    public void The_hordes_figures_stand_as_their_clips_say()
    {
        var bundle = SleeperTemplates.Make("Walker", new ZombieType { Configuration = new() { WalkSpeed = 0.5f, Speed = 1.6f } }).AnimationBundle!;
        Assert.Equal(["Emerge", "Idle", "Walk", "Run", "Attack", "Death", "Stunned", "Knockback", "Burrow"],
            bundle.Animations.Select(animation => animation.Name));
        Assert.Equal(2, bundle.Animations[bundle.GetAnimationId("Walk")].Duration, 0.01f);

        var death = bundle.Animations[bundle.GetAnimationId("Death")];
        var pixels = bundle.BakedAnimation!.Pixels<Engine.Color32>();
        var column = (int)death.Frames[^1];
        var (from, to) = bundle.Data.BakedPosRange;
        var hips = from + (to - from) * (pixels[(int)Bone.Hips * bundle.BakedAnimation.Width + column].G / 255f);
        Assert.Equal(Skeleton.HipHeight - Poses.AsleepAgain.Sinks, hips.Y, 0.05f);
    }

    private static AnimationBundle Make(params float[][] frames) => new()
    {
        BakedAnimation = new(frames.Sum(each => each.Length), 2),
        Animations = [.. frames.Select(each => new AnimationBundle.Animation { Frames = each, Duration = 2, WrapMode = WrapMode.Loop })],
    };
}
