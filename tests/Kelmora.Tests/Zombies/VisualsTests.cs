using Kelmora.Zombies;

namespace Kelmora.Tests.Zombies;

/// <summary>What the renderers and the voices are told of the horde.</summary>
public sealed class VisualsTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly HordeField _field;
    private readonly ZSoundSystem _voices;

    public VisualsTests()
    {
        ZSoundSystem voices = null!;
        _field = new HordeField(_world.Scene, 64, field => voices = new SceneObject("Voices", field.Registry.SceneObject).Add<ZSoundSystem>(),
            HordeField.Walker, HordeField.Walker with { AudioIndex = 1 });
        _voices = voices;
    }

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("Idle", "Walk", -1)]
    [InlineData("Idle", "Run", 0)]
    [InlineData("Run", "Attack", -1)]
    public void An_animation_blends_smoothly_only_into_the_next_one(string from, string to, float time)
    {
        var zombie = _field.Registry.GetVisualsInstance(_field.Add(60, 60, "Docile"));
        Assert.True(zombie.PlayAnimation(from, 0.4f));
        zombie.RequireAnimation(from);
        Assert.Equal(0.4f, zombie.GetNormalizedTimeForAnimation(from));

        zombie.CrossFadeAnimation(to);
        Assert.Equal(time, zombie.GetNormalizedTimeForAnimation(to));
        Assert.Equal(-1, zombie.GetNormalizedTimeForAnimation(from));
        Assert.False(zombie.PlayAnimation("Dance"));
        _field.Run(0.1);
        Assert.InRange(zombie.GetNormalizedTimeForAnimation(to), 0, 0.1f);
    }

    [Fact]
    public void Only_a_sleeper_in_view_is_animated_unless_it_strikes()
    {
        _field.Eye.Position = new Vector3(30, 20, 30);
        var (near, far, fighter) = (_field.Add(30, 30, "Docile"), _field.Add(90, 90, "Docile"), _field.Add(92, 90, "Docile"));
        _field.Registry.SetFlag(fighter, ZombieFlags.RequireAnimFrames, true);
        _field.Run(1);

        Assert.Equal([near], _field.Visuals.VisibleZombies.AsSpan().ToArray());
        Assert.Equal([true, false, true], new[] { near, far, fighter }.Select(index => _field.Visuals.ZombieAnimStates[index].TimeN > 0.1f));
        // Showing the same step twice moves no sleeper.
        var time = _field.Visuals.ZombieAnimStates[near].TimeN;
        _field.Visuals.Present(_field.World.WorldTime);
        Assert.Equal(time, _field.Visuals.ZombieAnimStates[near].TimeN);
    }

    [Fact]
    public void A_group_speaks_from_its_middle_and_some_kinds_are_silent()
    {
        for (var i = 0; i < 4; i++)
            _field.Add(60 + i * 2, 60, "Docile", _field.Registry.CreateZombieSeed(i == 3 ? 1 : 0));
        _field.Step();
        _voices.Present(_field.World.WorldTime);

        var group = _voices.Groups[_field.Registry.GetBehaviourByName("Docile")];
        Assert.Equal(3, group.Count);
        Assert.Equal(3, group.Intensity, 3f);
        Assert.Equal(62, group.Position.X, 0.1f);
        Assert.Equal(0, _voices.Groups[0].Intensity);
    }
}
