using Kelmora.Engine.Graphics;

namespace Kelmora.Tests.Game;

public sealed class GuidebookTests
{
    /// <summary>What grows or lies about everywhere. The squad just walks there.</summary>
    private static readonly HashSet<string> Plain =
        ["Birch", "Broadleaf", "Bush", "Crops", "Dead tree", "Fruit tree", "Heath", "Hedge", "Pine", "Reeds", "Stone", "Road paint", "Bird"];

    /// <summary>Whoever presses something that stands there to be looked at hears what it is, and how his people are.</summary>
    [Fact]
    public void Whatever_can_be_told_from_a_bush_is_told_of()
    {
        using var game = new AuthoredGame();
        game.Start();
        game.EndStory();
        var world = AuthoredGame.Play.World!;
        var things = new List<MeshRenderer>();
        Scenes.FindObject("Places")!.GetBelow(things);
        var silent = things.Where(thing => !Plain.Contains(thing.SceneObject.Name) && Describe(thing.Bounds.Center) is null).Select(static thing => thing.SceneObject.Name);
        Assert.Empty(silent.Distinct());

        var hero = world.Soldier!;
        Assert.Equal("Hero. Wide awake.", Describe(hero.Position));
        hero.DeltaHitPoints(-1);
        Assert.Contains("on the mend", Describe(hero.Position), StringComparison.Ordinal);
        hero.DeltaHitPoints(-hero.HitPoints);
        Assert.Contains("Up again in 60 s", Describe(hero.Position), StringComparison.Ordinal);
        Assert.Null(world.Guidebook!.Describe(new Ray(new(150, 60, 170), -Vector3.UnitY)));

        // From the south and above, as the player looks.
        string? Describe(Vector3 place) => world.Guidebook!.Describe(new Ray(place + new Vector3(0, 30, -15), new(0, -30, 15)));
    }
}
