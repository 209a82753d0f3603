using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Rendering;
using Kelmora.Tests.Foundation;

namespace Kelmora.Tests.Rendering;

public sealed class LookTests : TestWorld
{
    private static readonly Material Cloth = new("Lit");

    private readonly Transform _hips = new SceneObject("Hips", new SceneObject("rail")).Transform;
    private readonly CustomizableItem _hat, _hair;
    private readonly CustomizableIds _ids;

    public LookTests()
    {
        _hat = new() { Name = "hat", Parts = [Sew("hat", 0, y: 2, channel: "Hat")] };
        _hair = new() { Name = "hair", Parts = [Sew("hair", 5, y: 2, colors: "Hair")] };
        _ids = new()
        {
            Categories = [new() { Items = [new(), new()] }, new() { Items = [new(), _hat, _hair] }],
            ColorChannels = ["Default", "Hair"], Colors = [new("white", Color32.White), new("red", new(255, 0, 0))],
        };
        _ids.UpdateIds();
    }

    [Fact]
    public void A_look_is_written_in_a_few_bytes_and_read_back()
    {
        var look = new PlayerCustomizations { Ids = _ids };
        look.SetItems([_hat, null, _ids.GetItemById(1)]);
        look.SetColors([4, 0, 7]);
        var text = SaveText.Write(document =>
        {
            using var scope = document.CreateScope("Look");
            look.Serialize(scope);
        });
        var copy = new PlayerCustomizations { Ids = _ids };
        using (var scope = SaveText.Read(text).CreateScope("Look"))
        {
            Assert.Equal(7, scope.GetRemainingBinaryLength());
            copy.Serialize(scope);
        }
        Assert.Equal(look.Hash, copy.Hash);
        Assert.Equal((34, 33), (_hair.Id, _hat.Id));
    }

    // A count that is higher than the number of items, and an unknown item.
    [Theory]
    [InlineData(new byte[] { 200, 1, 33 }, false)]
    [InlineData(new byte[] { 2, 33, 99, 0 }, true)]
    public void A_damaged_record_does_no_harm(byte[] record, bool isRead)
    {
        var text = SaveText.Write(document =>
        {
            using var scope = document.CreateScope("Look");
            foreach (var value in record)
                scope.SerializeInline(value);
        });
        var look = new PlayerCustomizations { Ids = _ids };
        look.SetItems([_hair]);
        using (var scope = SaveText.Read(text).CreateScope("Look"))
            look.Serialize(scope);
        var items = new List<CustomizableItem?>();
        look.GetItems(items);
        Assert.Equal(isRead ? [_hat, null] : [_hair], items);
        Assert.Equal(isRead ? 0 : 1, Log.Errors.Count);
        Log.Clear();
        using (look.BeginScope())
            Assert.True(look.ApplyItems(Dress()));
    }

    [Fact]
    public void A_hat_takes_the_place_of_the_default_one_and_hides_the_hair_under_it()
    {
        var cap = Sew("cap", 0, y: 3, channel: "Hat");
        var model = Dress(cap, _hair.Parts[0]);
        Assert.Equal((2, 2), (TrianglesOf(model), PartsOf(model)));

        _hat.Parts[0].Mesh!.Instance!.SceneObject.Add<CustomizableMask>().Items = [new(CustomizableMask.Shapes.Box, new(0, 2, 0), new(2))];
        var look = new PlayerCustomizations { Ids = _ids };
        look.SetItems([_hat]);
        Assert.True(look.ApplyItems(model));
        Assert.Equal((1, 2), (TrianglesOf(model), PartsOf(model)));
        Assert.False(look.ApplyItems(model));
    }

    [Fact]
    public void Colours_tint_their_parts_and_each_look_is_made_once()
    {
        var look = new PlayerCustomizations { Ids = _ids };
        look.SetItems([_hat, _hair]);
        look.SetColors([0, 1]);
        var (one, two) = (Dress(), Dress());
        look.ApplyItems(one);
        look.ApplyItems(two);
        Assert.Same(one.Renderer!.Mesh, two.Renderer!.Mesh);
        Assert.Equal([Color32.White, new(255, 0, 0)], [one.Renderer.Mesh!.Colors[0], one.Renderer.Mesh.Colors[3]]);

        // An index beyond the palette stands for its first colour.
        look.SetColors([0, 200]);
        look.ApplyItems(two);
        Assert.Equal(Color32.White, two.Renderer.Mesh!.Colors[3]);
        Assert.Equal(one.Transform.Find("Hips"), one.GetMappedBone(_hips));
    }

    // The parts were made for a skeleton whose root has another name.
    [Fact]
    public void Bones_are_found_under_any_root()
    {
        var renderer = Scene.Add("figure").Add<SkinnedMeshRenderer>();
        var hips = new SceneObject("Hips", renderer.SceneObject).Transform;
        Assert.Equal([hips], SkinnedMeshCombiner.Generate([_hat.Parts[0].Mesh!.Instance!], renderer).Bones);
    }

    private static int TrianglesOf(CustomizableModel model) => model.Renderer!.Mesh!.Indices.Length / 3;

    private static int PartsOf(CustomizableModel model)
    {
        var parts = new List<CustomizablePart>();
        model.EnumerateActiveParts(parts);
        return parts.Count;
    }

    private CustomizableModel Dress(params CustomizablePart[] byDefault)
    {
        var figure = Scene.Add("figure");
        figure.Active = false;
        var renderer = new SceneObject("body", figure).Add<SkinnedMeshRenderer>();
        renderer.RootBone = new SceneObject("Hips", figure).Transform;
        var model = figure.Add<CustomizableModel>();
        (model.Renderer, model.Ids, model.DefaultParts) = (renderer, _ids, new() { Parts = byDefault });
        figure.Active = true;
        return model;
    }

    private CustomizablePart Sew(string name, int order, float y, string? channel = null, string colors = "Default")
    {
        var mesh = new Mesh(name);
        mesh.SetPositions([new(0, y, 0), new(0, y + 0.1f, 0), new(0.1f, y, 0)]);
        mesh.SetIndices(0, [0, 1, 2]);
        mesh.SetBoneWeights([new(0), new(0), new(0)]);
        mesh.BindPoses = [Matrix.Identity];
        var renderer = new SceneObject(name, _hips.Parent!.SceneObject).Add<SkinnedMeshRenderer>();
        (renderer.Mesh, renderer.Bones, renderer.RootBone, renderer.Material) = (mesh, [_hips], _hips, Cloth);
        return new()
        {
            Mesh = new CrossSceneReference<SkinnedMeshRenderer>(renderer), OrderId = order, ColorChannel = colors,
            ExclusiveChannels = channel is null ? [] : [channel], WriteChannels = channel is null ? [] : [channel],
        };
    }
}
