using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>The floor of a base, its lamps, and the places where something can be put.</summary>
internal static class BaseGround
{
    /// <summary>How high people and buildings stand above the land.</summary>
    public const float Height = 0.12f;

    /// <summary>A six-sided floor, low enough to walk onto from all sides, with a ramp at its back.</summary>
    public static ModelMaker Floor(float radius)
    {
        var floor = new ModelMaker(7) { Variation = 0.03f };
        floor.With(Palette.BaseMetal).Column(new(0, -1.2f, 0), 6, radius + 0.5f, radius + 0.1f, 1.2f + Height - 0.02f);
        floor.With(Palette.Panel * 1.08f).Column(new(0, Height - 0.1f, 0), 6, radius * 0.95f, radius * 0.945f, 0.1f);
        floor.With(Palette.BaseMetal * 1.15f).Column(new(0, Height - 0.08f, 0), 6, radius * 0.3f, radius * 0.3f, 0.09f);
        floor.With(Palette.Panel * 1.16f).Column(new(0, Height - 0.08f, 0), 6, radius * 0.265f, radius * 0.265f, 0.1f);
        for (var seam = 0; seam < 6; seam++)
        {
            floor.At(default, yaw: seam * 60);
            floor.With(Palette.BaseMetal * 1.15f).Box(new(0, Height - 0.03f, radius * 0.54f), new(0.14f, 0.08f, radius * 0.55f));
        }
        floor.At(new(0, Height - 0.16f, -radius * 0.866f - 1.6f), pitch: -2);
        floor.With(Palette.BaseMetal).Box(default, new(3.6f, 0.26f, 3.8f));
        for (var side = -1; side <= 1; side += 2)
            floor.With(Palette.Held * 0.8f).Box(new(side * 1.55f, 0.02f, 0), new(0.22f, 0.28f, 3.7f));
        return floor.At(default);
    }

    public static ModelMaker LampPost() => new ModelMaker(8) { Variation = 0.04f }
        .With(Palette.BaseMetal).Column(default, 6, 0.24f, 0.15f, 1.4f).Column(new(0, 1.34f, 0), 6, 0.28f, 0.28f, 0.1f);

    public static ModelMaker LampGlass() =>
        new ModelMaker(9) { Variation = 0.11f }.With(Palette.Held, glows: true).Box(default, new(0.42f, 0.42f, 0.42f), 0.06f);

    /// <summary>A disc with a cross: a turret can stand here.</summary>
    public static ModelMaker TurretSlot()
    {
        var slot = new ModelMaker(10) { Variation = 0.02f };
        slot.With(Palette.BaseMetal * 1.1f).Column(default, 10, 1.5f, 1.5f, 0.05f).With(Palette.Panel).Column(new(0, 0.01f, 0), 10, 1.36f, 1.36f, 0.05f);
        return Cross(slot);
    }

    /// <summary>Boards on which crates are put down. They look different from a turret's slot.</summary>
    public static ModelMaker Pallet()
    {
        var pallet = new ModelMaker(11) { Variation = 0.08f };
        for (var i = -1; i <= 1; i++)
            pallet.With(Paint.Wood * 0.8f).Box(new(i * 0.95f, 0.04f, 0), new(0.24f, 0.08f, 2.3f));
        for (var i = -2; i <= 2; i++)
            pallet.With(Paint.Wood).Box(new(0, 0.1f, i * 0.49f), new(2.3f, 0.06f, 0.38f));
        return pallet;
    }

    /// <summary>Adds bushes that grow over the edge of an abandoned base.</summary>
    public static void Overgrow(SceneObject parent, float radius, int seed)
    {
        var random = new Random(seed);
        Mesh[] growth = [Plants.Bush(5), Plants.Bush(6)];
        for (var i = 0; i < 11; i++)
        {
            var bush = new SceneObject("Bush", parent);
            bush.Transform.LocalPosition = Turn.Euler(0, i * 47 + seed, 0).Rotate(new(0, 0, radius * 0.86f + random.NextSingle() * 2));
            bush.Transform.LocalRotation = Turn.Euler(0, i * 80, 0);
            bush.Transform.LocalScale = new(0.6f + random.NextSingle() * 0.5f);
            bush.Add(new MeshFilter { Mesh = growth[i % 2] });
            bush.Add(new MeshRenderer { Materials = Surfaces.Lit });
        }
    }

    private static ModelMaker Cross(ModelMaker slot) => slot.With(Palette.BaseMetal)
        .Box(new(0, 0.06f, 0), new(0.9f, 0.05f, 0.22f)).Box(new(0, 0.06f, 0), new(0.22f, 0.05f, 0.9f));
}
