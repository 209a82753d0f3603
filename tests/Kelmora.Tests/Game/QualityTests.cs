using Kelmora.Engine.Graphics;
using Kelmora.Input;

namespace Kelmora.Tests.Game;

public sealed class QualityTests : TestWorld
{
    private readonly QualityManager _quality;

    public QualityTests()
    {
        CameraManager.DisableCamerasRef = 0;
        var view = new SceneObject("View");
        view.Add(new CameraManager { MainCamera = view.Add<Camera>() });
        Scene.Add(view);
        CameraManager.Instance!.PushCamera(new FixedCamera(CameraData.None with { CullingMask = -1 }), CameraTransition_Instant.Default);
        _quality = Add<QualityManager>("Quality");
    }

    public override void Dispose()
    {
        base.Dispose();
        (GraphicsQuality.Level, GraphicsQuality.DetailBias) = (3, 1);
    }

    [Theory]
    [InlineData(60, 4)]
    [InlineData(25, 0)]
    [InlineData(17, 0)]
    [InlineData(45, 3)]
    [InlineData(60, 3, 40)]
    public void The_first_start_finds_the_quality_that_the_machine_can_draw_and_the_next_remembers_it(int framesPerSecond, int level, int atHighest = 0)
    {
        for (var i = 0; i < 200; i++)
            Draw(1d / (_quality.CurrentQuality == _quality.MaxQuality && atHighest > 0 ? atHighest : framesPerSecond));
        Assert.Equal((level, false, level), (_quality.CurrentQuality, _quality.IsMeasuring, GraphicsQuality.Level));
        Assert.Equal(level > 3, CameraManager.FindMainCamera()!.HasEffects);
        Assert.Equal((level <= 1, level >= 4), (ShaderGlobals.HasKeyword("QUALITY_LOW"), ShaderGlobals.HasKeyword("QUALITY_HIGH")));

        var next = Add<QualityManager>("Next");
        Step(2);
        Assert.Equal((level, false), (next.CurrentQuality, next.IsMeasuring));
    }

    [Fact]
    public void The_quality_goes_down_under_load_and_comes_back_without_going_to_and_fro()
    {
        Run(2);
        _quality.SetQuality(3, enableAuto: true);
        Step(60, 0.09);
        Assert.Equal(1, _quality.CurrentQuality);
        Run(60);
        Assert.Equal(3, _quality.CurrentQuality);
        Draw(0.5);
        Run(1);
        Assert.Equal(3, _quality.CurrentQuality);

        // Only level 3 is too much for this machine.
        var changes = 0;
        for (var (frame, last) = (0, 3); frame < 60 * 120; frame++)
        {
            Step(1, _quality.CurrentQuality == 3 ? 0.08 : 1 / 60d);
            changes += last == _quality.CurrentQuality ? 0 : 1;
            last = _quality.CurrentQuality;
        }
        Assert.InRange(changes, 1, 5);
    }

    [Fact]
    public void A_game_that_draws_less_because_the_player_is_away_keeps_its_quality()
    {
        Run(2);
        _quality.SetQuality(3, enableAuto: true);
        Clock.TargetFrameRate = 15;
        Run(20, framesPerSecond: 14);
        Assert.Equal(3, _quality.CurrentQuality);
    }

    /// <summary>Meshes and textures of a level are made when it is first drawn, which takes long once.</summary>
    [Fact]
    public void Two_hitches_at_each_new_level_do_not_make_a_strong_machine_weak()
    {
        for (var (i, level, hitches) = (0, -1, 0); i < 300; i++, hitches--)
        {
            if (_quality.CurrentQuality != level)
                (level, hitches) = (_quality.CurrentQuality, 2);
            Draw(hitches > 0 ? 0.2 : 1 / 60d);
        }
        Assert.Equal(_quality.MaxQuality, _quality.CurrentQuality);
    }

    /// <summary>Draws a picture as the program does: after a long one, the world catches up in several steps.</summary>
    private void Draw(double seconds)
    {
        Time.Advance(seconds);
        FrameLoop.Run();
    }
}
