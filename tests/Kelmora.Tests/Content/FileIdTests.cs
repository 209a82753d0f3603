using Kelmora.Content;
using Kelmora.Foundation;

namespace Kelmora.Tests.Content;

public sealed class FileIdTests : TestWorld
{
    /// <summary>One invalid id would spoil the values after it in every save.</summary>
    [Fact]
    public void Every_id_of_the_authored_world_can_be_saved()
    {
        AuthoredWorld.Register();
        Scenes.Load(AuthoredWorld.GameIndex);
        RunUntil(() => Scenes.Find(AuthoredWorld.GameIndex) is { IsLoaded: true });

        var all = new List<IFileId>();
        Assets.GetAll(all);
        foreach (var scene in Scenes.Loaded)
            foreach (var root in scene.Roots)
                root.GetBelow(all, includeOff: true);
        Assert.NotEmpty(all);
        Assert.All(all, thing => Assert.True(FileIdExt.IsStorableId(thing.FileId), $"{thing}: \"{thing.FileId}\""));
    }
}
