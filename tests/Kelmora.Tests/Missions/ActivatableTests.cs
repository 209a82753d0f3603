using Kelmora.Missions;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Missions;

public sealed class ActivatableTests
{
    [Fact]
    public void A_collection_packs_its_members_into_bits_and_tells_only_of_changes()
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
    public void What_a_mission_opened_stays_open()
    {
        using var game = new AuthoredGame();
        game.Start();
        Gate().SetActivated(true);
        Assert.False(Gangway().Active);
        Scenes.FindObject("Gangway")!.Get<EActivatableInteract>()!.SetActivated(true);
        game.Step(2);
        Assert.True(Gangway().Active);
        game.Close(TimeSpan.FromHours(1));
        game.Start();
        Assert.True(Gate().IsActivated);
        Assert.False(Gate().InteractPivot!.SceneObject.Active);
        game.Step(2);
        Assert.True(Gangway().Active);
        Assert.Empty(game.Log.Errors);

        static SceneObject Gangway() => Scenes.FindObject("After Gangway")!.Transform[0].SceneObject;
        static EActivatableInteract Gate() => Scenes.FindObject("YardGate")!.Get<EActivatableInteract>()!;
    }
}
