using Kelmora.Missions;
using Kelmora.Terrain;
using Kelmora.Tests.Game;
using Kelmora.Units;

namespace Kelmora.Tests.Missions;

public sealed class ActivatableTests
{
    [Fact]
    public void A_collection_packs_its_members_into_bits_and_reports_only_changes()
    {
        using var world = new TestWorld();
        var members = new ActivatableEntity[3];
        for (var i = 0; i < members.Length; i++)
            members[i] = world.Add<ActivatableEntity>();
        var collection = (ActivatableCollection)world.Scene.Add("Found").Add(new ActivatableCollection { BaseBit = 3, Activatables = members });
        var told = new List<int>();
        collection.OnProgressChanged += told.Add;

        members[1].SetActivated(true);
        Assert.Equal(16u, collection.GeneratePackedInt());
        collection.RestorePackedInt(16);
        collection.RestorePackedInt(8 + 32);
        Assert.Equal([true, false, true], members.Select(member => member.IsActivated));
        Assert.Equal([1, 2, 1, 2], told);
    }

    [Fact]
    public void Opened_gates_bridges_and_brakes_stay_open_after_a_restart()
    {
        using var game = new AuthoredGame();
        game.Start();
        Find<EActivatableAnimated>("YardGate").SetActivated(true);
        Find<EActivatableBridge>("Gangway").SetActivated(true);
        Find<EActivatableInteract>("Brake1").SetActivated(true);
        Assert.True(IsClosed());
        game.Run(3, 20);
        Assert.False(IsClosed());
        game.Close(TimeSpan.FromHours(1));
        game.Start();
        game.Run(3, 20);
        Assert.False(IsClosed());
        Assert.False(Find<EInteractToActivate>("GangwayLever").CanInteract(null));
        Assert.Equal([true, false], Array.ConvertAll(["Brake1", "Brake2"], Turns));
        Assert.Empty(game.Log.Errors);

        static bool Turns(string brake)
        {
            var mill = Scenes.FindObject($"Mill of {brake}")!.Transform;
            Assert.NotEqual(mill.Find("Turning")!.SceneObject.Active, mill.Find("Braked")!.SceneObject.Active);
            return mill.Find("Turning")!.SceneObject.Active;
        }

        static bool IsClosed() => Find<EActivatableAnimated>("YardGate").ObjectStates[0].Target!.Active;
    }

    /// <summary>On a slow machine, a mill may otherwise be seen without its sails for one frame.</summary>
    [Theory]
    [InlineData("Brake2", "Mill of Brake2", "Braked", "Turning")]
    [InlineData("MainSwitch", "MainSwitch", "Body", "Rest")]
    public void A_used_thing_always_shows_one_of_its_two_states(string name, string place, string before, string after)
    {
        using var game = new AuthoredGame();
        game.Start();
        game.EndStory();
        var (world, thing, whole) = (AuthoredGame.Play.World!, Find<EActivatableInteract>(name), Scenes.FindObject(place)!.Transform);
        thing.Condition = null;
        world.Soldier!.WarpToPosition(thing.GetInteractPosition(null) + new Vector3(0, 0, -3));
        world.Squad!.AppendTask(new TaskInteract(thing), cancelExisting: true, playEffects: false);
        game.RunUntil(() =>
        {
            Assert.NotEqual(IsThere(before), IsThere(after));
            return IsThere(after);
        });

        bool IsThere(string part) => whole.Find(part)!.SceneObject.Active;
    }

    [Fact]
    public void The_squad_can_walk_up_to_everything_it_can_use_or_collect()
    {
        using var game = new AuthoredGame();
        game.Start();
        var world = AuthoredGame.Play.World!;
        // The objects of the back country have to be loaded; otherwise none of them stands in the way.
        Find<PolygonSceneLoader>("Back country").RequireLoaded();
        game.RunUntil(() => Scenes.Loaded.Any(static scene => scene.IsLoaded && scene.Roots.Any(static root => root.Transform.Find("Plane") is not null)));
        game.Step(2);
        var corners = new List<Vector3>();
        var lost = new List<string>();
        foreach (var entity in world.Entities)
        {
            if (entity is not (IInteractable or ICollectable) || entity.Segment is not null || entity is ENPCBase)
                continue;
            var place = ((entity as IInteractable)?.GetInteractPosition(null) ?? entity.Position) with { Y = 0 };
            if (!world.Navigation!.FindPath(world.Soldier!.Position, place, NavAgent.Human, corners)
                || Vector3.Distance(corners[^1] with { Y = 0 }, place) > TaskInteract.InteractDistance)
                lost.Add($"{entity.SceneObject.Name} at {place.X:0} {place.Z:0}: "
                    + $"{(corners.Count == 0 ? "no way" : $"ends at {corners[^1].X:0.0} {corners[^1].Z:0.0}")}");
        }
        Assert.Empty(lost);
    }

    private static T Find<T>(string name) where T : Component => Scenes.FindObject(name)!.Get<T>()!;
}
