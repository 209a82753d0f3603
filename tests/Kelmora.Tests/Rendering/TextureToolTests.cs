using Kelmora.Engine.Graphics;
using Kelmora.Rendering;

namespace Kelmora.Tests.Rendering;

/// <summary>Tools that make textures from other textures.</summary>
public class TextureToolTests
{
    [Fact]
    public void A_distance_field_tells_how_far_the_border_of_a_mask_is()
    {
        using var context = new OffscreenContext();
        var mask = new Texture(64, 64);
        var pixels = mask.Edit<Color32>();
        for (var i = 0; i < pixels.Length; i++)
        {
            var isInside = Vector2.Distance(new Vector2(i % 64, i / 64), new Vector2(30, 34)) < 16;
            pixels[i] = new Color32(10, (byte)(i % 64 < 20 ? 255 : 0), 30, (byte)(isInside ? 255 : 0));
        }

        var material = new Material("DistanceField");
        var field = SDFGenerator.Generate(mask, material, SDFGenerator.TextureModes.A | SDFGenerator.TextureModes.G, -1, -1)!;
        Assert.Empty(context.Errors);
        for (var x = 0; x < 64; x++)
        {
            var pixel = field.Pixels<Color32>()[34 * 64 + x];
            Assert.Equal(Expect(16 - Math.Abs(x - 30)), pixel.A, 14f);
            Assert.Equal(Expect(19.5f - x), pixel.G, 3f);
            Assert.Equal((10, 30), (pixel.R, pixel.B));
        }

        Assert.Null(SDFGenerator.Generate(mask, material, 0, -1, -1));
        Assert.Equal(16, SDFGenerator.Generate(mask, material, 16, 16).Width);

        static float Expect(float inside) => Math.Clamp(0.5f + inside / 20, 0, 1) * 255;
    }

    [Theory]
    [InlineData("Assets/Tex/../Foo", "Assets/Foo"), InlineData("Assets/./Foo", "Assets/Foo"), InlineData("Assets\\Tex\\..\\Foo", "Assets\\Foo")]
    [InlineData("Assets/Foo/bar.png", "Assets/Foo/bar.png"), InlineData("Assets/../Foo/bar.png", "Assets/../Foo/bar.png")]
    [InlineData("A/../B", "A/../B"), InlineData("/../B", "/../B"), InlineData("Foo", "Foo"), InlineData("a/b/..", "a"), InlineData("", "")]
    public void Dots_are_removed_from_folders(string path, string repaired) =>
        Assert.Equal(repaired, TextureBundleGenerator.RepairPath(path));

    [Fact]
    public void A_platform_has_its_own_settings_or_the_default_ones()
    {
        var settings = new TextureSettings { PlatformSettings = [new() { Platform = 3 }, new() { Platform = 3 }] };
        Assert.Same(settings.PlatformSettings[0], settings.GetSettings(3));
        Assert.Same(settings.DefaultSettings, settings.GetSettings(4));
        Assert.Equal(-1024, (settings.DefaultSettings.Normal with { Enabled = false }).GetHashCode());
        Assert.Equal(512, settings.DefaultSettings.Normal.GetHashCode());
    }

    [Fact]
    public void The_meshes_of_a_model_are_combined_into_one()
    {
        var model = new SceneObject("model");
        model.Transform.Position = new Vector3(100, 0, 0);
        for (var i = 0; i < 2; i++)
        {
            var part = new SceneObject("part", model);
            part.Transform.LocalPosition = new Vector3(0, i * 3, 0);
            var mesh = new Mesh();
            mesh.SetPositions([default, Vector3.UnitX, Vector3.UnitZ]);
            mesh.SetIndices(0, [0, 1, 2]);
            part.Add(new MeshFilter { Mesh = mesh });
        }

        var whole = new SceneObject().Add(new ModelProcessor { Model = model }).ProcessModel()!;
        Assert.Equal(6, whole.VertexCount);
        Assert.Equal(new Vector3(1, 3, 1), whole.Bounds.Max);
    }
}
