using Kelmora.Content.Models;

namespace Kelmora.Content.Missions;

/// <summary>Models of small things for missions, low enough to be seen from above.</summary>
internal static class MissionProps
{
    private static readonly Color Paper = Color.Hex(0xEFE6CF);

    /// <summary>The brake of a mill: a wheel on a post in a warning colour.</summary>
    public static ModelMaker Brake() => new ModelMaker(412) { Variation = 0.05f }
        .With(Palette.BaseMetal).Box(new(0, 0.5f, 0), new(0.2f, 1, 0.2f))
        .With(Palette.Danger).Box(new(0, 1.05f, 0), new(1, 0.12f, 0.12f)).Box(new(0, 1.05f, 0), new(0.12f, 1, 0.12f));

    /// <summary>An iron box with a lamp on top and a red handle, which is up until the switch is thrown.</summary>
    public static ModelMaker MainSwitch(bool isOn) => new ModelMaker(417) { Variation = 0.04f }
        .With(Palette.BaseMetal).Box(new(0, 0.9f, 0), new(1, 1.4f, 0.5f)).Box(new(0, 0.1f, 0), new(1.2f, 0.2f, 0.7f))
        .With(Palette.Danger).Box(new(0.2f, isOn ? 0.55f : 1.25f, 0.42f), new(0.16f, 0.7f, 0.16f))
        .With(Palette.Held, glows: true).Box(new(0, 1.7f, 0), new(0.24f, 0.2f, 0.24f));

    public static ModelMaker Bag() => new ModelMaker(413) { Variation = 0.05f }
        .With(Paint.Cream).Box(new(0, 0.3f, 0), new(0.9f, 0.55f, 0.45f))
        .With(Paint.Red).Box(new(0, 0.32f, -0.23f), new(0.36f, 0.12f, 0.03f)).Box(new(0, 0.32f, -0.23f), new(0.12f, 0.36f, 0.03f));

    public static ModelMaker PostBox() => new ModelMaker(414) { Variation = 0.05f }
        .With(Paint.Red).Box(new(0, 0.75f, 0), new(0.6f, 0.8f, 0.5f)).Box(new(0, 0.2f, 0), new(0.14f, 0.4f, 0.14f));

    /// <summary>The post box with letters that stick out of it.</summary>
    public static ModelMaker Letters() => PostBox().With(Paper).Box(new(0.05f, 1.18f, -0.1f), new(0.4f, 0.12f, 0.3f));

    /// <summary>A flare that is stuck in the ground, and not lit yet.</summary>
    public static ModelMaker Flare() => new ModelMaker(415) { Variation = 0.05f }
        .With(Palette.Danger).Box(new(0, 0.75f, 0), new(0.26f, 1.5f, 0.26f)).With(Paper).Box(new(0, 1.1f, 0), new(0.3f, 0.3f, 0.3f))
        .Box(new(0, 1.55f, 0), new(0.3f, 0.12f, 0.3f));

    public static ModelMaker Bulb() => new ModelMaker(416) { Variation = 0.02f }
        .With(Palette.BaseMetal).Box(new(0, 0.25f, 0), new(0.5f, 0.5f, 0.5f)).With(Palette.Held, glows: true).Ball(new(0, 1, 0), new(0.62f));

    /// <summary>A letter box, whose flag is up while there is something in it.</summary>
    public static ModelMaker LetterBox(bool isFull)
    {
        var box = new ModelMaker(430) { Variation = 0.04f }
            .With(Paint.DarkWood).Box(new(0, 0.5f, 0), new(0.14f, 1, 0.14f))
            .With(Paint.Teal).Box(new(0, 1.2f, 0), new(0.5f, 0.45f, 0.8f), 0.04f).With(Paper).Box(new(0, 1.22f, 0.41f), new(0.34f, 0.06f, 0.02f));
        return isFull ? box.With(Paint.Red).Box(new(0.3f, 1.55f, 0), new(0.04f, 0.5f, 0.08f)).Box(new(0.3f, 1.72f, 0.14f), new(0.04f, 0.18f, 0.26f))
            : box.With(Paint.Red).Box(new(0.3f, 1.25f, 0.2f), new(0.04f, 0.08f, 0.5f));
    }

    /// <summary>A straw nest, with or without a hen.</summary>
    public static ModelMaker Nest(bool hasHen)
    {
        var nest = new ModelMaker(431) { Variation = 0.1f }.With(Color.Hex(0xC9A657)).Column(default, 9, 0.75f, 0.9f, 0.35f);
        return hasHen ? Hen(nest, 0.3f)
            : nest.With(Paint.White).Ball(new(0.1f, 0.4f, 0), new(0.14f, 0.18f, 0.14f)).Ball(new(-0.2f, 0.4f, 0.1f), new(0.14f, 0.18f, 0.14f));
    }

    public static ModelMaker Hen() => Hen(new ModelMaker(432) { Variation = 0.05f }, 0.15f);

    /// <summary>A wooden board with writing on it.</summary>
    public static ModelMaker Notice() => new ModelMaker(433) { Variation = 0.05f }
        .With(Paint.DarkWood).Box(new(-0.5f, 0.8f, 0), new(0.12f, 1.6f, 0.12f)).Box(new(0.5f, 0.8f, 0), new(0.12f, 1.6f, 0.12f))
        .With(Paint.Planks).Box(new(0, 1.25f, -0.08f), new(1.3f, 0.8f, 0.06f)).With(Paper).Box(new(0, 1.25f, -0.13f), new(0.8f, 0.6f, 0.02f))
        .With(Paint.Navy).Box(new(0, 1.4f, -0.15f), new(0.6f, 0.05f, 0.02f)).Box(new(0, 1.26f, -0.15f), new(0.6f, 0.05f, 0.02f))
        .Box(new(-0.1f, 1.12f, -0.15f), new(0.4f, 0.05f, 0.02f));

    /// <summary>What is left of a plant whose buds are gone.</summary>
    public static ModelMaker Root()
    {
        var root = new ModelMaker(434) { Variation = 0.08f }.With(Color.Hex(0x6E4A5E)).Ball(new(0, 0.25f, 0), new(0.6f, 0.45f, 0.6f), roughness: 0.2f);
        for (var i = 0; i < 5; i++)
            root.At(new(0, 0.2f, 0), yaw: i * 72, pitch: 68).Column(default, 5, 0.16f, 0.04f, 1.5f);
        return root.At(default);
    }

    /// <summary>A large plaster that lies on the ground.</summary>
    public static ModelMaker Plaster() => new ModelMaker(435) { Variation = 0.03f }
        .With(Color.Hex(0xE3B48C)).Box(new(0, 0.1f, 0), new(1.2f, 0.08f, 0.4f), 0.03f).With(Paper).Box(new(0, 0.16f, 0), new(0.4f, 0.05f, 0.3f));

    /// <summary>A flare that burns.</summary>
    public static ModelMaker BurningFlare() =>
        Flare().With(Palette.Danger, glows: true).Ball(new(0, 2, 0), new(0.5f, 0.75f, 0.5f)).With(Palette.Held, glows: true)
            .Ball(new(0, 1.85f, 0), new(0.28f, 0.45f, 0.28f));

    /// <summary>A lantern on a post, lit or not.</summary>
    public static ModelMaker Lantern(bool isLit) => new ModelMaker(436) { Variation = 0.03f }
        .With(Paint.Iron).Box(new(0, 0.9f, 0), new(0.12f, 1.8f, 0.12f)).Box(new(0, 1.85f, 0), new(0.5f, 0.06f, 0.5f))
        .Box(new(0, 2.45f, 0), new(0.56f, 0.08f, 0.56f))
        .With(isLit ? Palette.Held : Paint.Navy, glows: isLit).Box(new(0, 2.15f, 0), new(0.36f, 0.5f, 0.36f));

    /// <summary>A wheel that closes a pipe.</summary>
    public static ModelMaker Valve() => new ModelMaker(437) { Variation = 0.04f }
        .With(Paint.Iron).Column(default, 8, 0.35f, 0.3f, 1).Box(new(0, 1.1f, 0), new(0.1f, 0.3f, 0.1f))
        .With(Palette.Danger).Column(new(0, 1.25f, 0), 10, 0.5f, 0.5f, 0.08f).With(Paint.Brass).Column(new(0, 1.1f, -0.45f), 8, 0.12f, 0.3f, 0.5f);

    /// <summary>A door in its frame, and nothing else.</summary>
    /// <param name="place">The position of the door, as seen from the soldier who is about to knock.</param>
    public static ModelMaker Door(bool isOpen, Vector3 place = default)
    {
        var door = new ModelMaker(438) { Variation = 0.05f }.With(Paint.DarkWood).At(place)
            .Box(new(-0.65f, 1.1f, 0), new(0.14f, 2.2f, 0.2f)).Box(new(0.65f, 1.1f, 0), new(0.14f, 2.2f, 0.2f)).Box(new(0, 2.25f, 0), new(1.5f, 0.14f, 0.24f));
        door.At(place + new Vector3(-0.58f, 0, 0), yaw: isOpen ? -100 : 0);
        return door.With(Paint.Teal).Box(new(0.58f, 1.08f, 0), new(1.12f, 2.1f, 0.1f)).With(Paint.Brass).Ball(new(1, 1.05f, -0.1f), new(0.07f)).At(default);
    }

    /// <summary>A ship's bell on a frame.</summary>
    public static ModelMaker Bell() => new ModelMaker(439) { Variation = 0.04f }
        .With(Paint.DarkWood).Box(new(-0.5f, 0.9f, 0), new(0.14f, 1.8f, 0.14f)).Box(new(0.5f, 0.9f, 0), new(0.14f, 1.8f, 0.14f))
        .Box(new(0, 1.8f, 0), new(1.3f, 0.14f, 0.18f))
        .With(Paint.Brass).Column(new(0, 1.15f, 0), 9, 0.34f, 0.16f, 0.5f).Ball(new(0, 1.12f, 0), new(0.09f));

    /// <summary>A pump with a long arm.</summary>
    public static ModelMaker Pump() => new ModelMaker(440) { Variation = 0.04f }
        .With(Paint.Red).Column(default, 8, 0.3f, 0.24f, 1.3f).Box(new(0, 0.95f, -0.35f), new(0.16f, 0.14f, 0.5f))
        .At(new(0, 1.35f, 0), pitch: 18).With(Paint.Iron).Box(new(0, 0, 0.35f), new(0.1f, 0.1f, 1.3f)).At(default);

    /// <summary>A drum with spokes and a rope on it.</summary>
    public static ModelMaker Winch() => new ModelMaker(441) { Variation = 0.05f }
        .With(Paint.DarkWood).Column(default, 8, 0.5f, 0.42f, 0.9f).With(Color.Hex(0xB39B6B)).Column(new(0, 0.25f, 0), 8, 0.52f, 0.52f, 0.35f)
        .With(Paint.Planks).Box(new(0, 0.98f, 0), new(2, 0.12f, 0.12f)).Box(new(0, 0.98f, 0), new(0.12f, 0.12f, 2));

    /// <summary>Green glass, half in the sand, with a paper in it.</summary>
    public static ModelMaker Bottle() => new ModelMaker(442) { Variation = 0.03f }
        .At(new(0, 0.05f, -0.2f), pitch: 62).With(Color.Hex(0x4F8F6B)).Column(default, 8, 0.22f, 0.22f, 0.7f).Column(new(0, 0.7f, 0), 8, 0.22f, 0.08f, 0.18f)
        .Column(new(0, 0.85f, 0), 6, 0.08f, 0.08f, 0.25f)
        .With(Paint.Wood).Column(new(0, 1.08f, 0), 6, 0.09f, 0.09f, 0.12f).At(default);

    /// <summary>Two crossed boards on a heap of sand.</summary>
    public static ModelMaker Cross() => new ModelMaker(443) { Variation = 0.06f }
        .With(Palette.Sand).Column(default, 9, 1.1f, 0.3f, 0.35f)
        .At(new(0, 0.42f, 0), yaw: 45).With(Paint.Red).Box(default, new(1.5f, 0.1f, 0.24f)).Box(default, new(0.24f, 0.11f, 1.5f)).At(default);

    /// <summary>A hole, with a spade beside it.</summary>
    public static ModelMaker Hole() => new ModelMaker(444) { Variation = 0.08f }
        .With(Palette.Sand).Ball(new(1.1f, 0.1f, 0.2f), new(0.7f, 0.4f, 0.6f), roughness: 0.2f).With(Palette.Dirt).Column(default, 9, 0.8f, 0.7f, 0.06f)
        .At(new(-0.9f, 0, 0.3f), roll: 12).With(Paint.DarkWood).Box(new(0, 0.8f, 0), new(0.08f, 1.2f, 0.08f)).With(Paint.Iron)
        .Box(new(0, 0.15f, 0), new(0.3f, 0.4f, 0.05f)).At(default);

    /// <summary>A basket of apples on a pole, out of reach.</summary>
    public static ModelMaker HangingApples() => Apples(445, height: 1.7f);

    /// <summary>The basket of apples, on the ground.</summary>
    public static ModelMaker FallenApples() => Apples(446, height: 0);

    /// <summary>A tin with a face, on a post.</summary>
    public static ModelMaker TinOnPost(Color paint) =>
        Post(447).With(Paint.Tin).Column(new(0, 1.2f, 0), 8, 0.32f, 0.32f, 0.75f).With(paint).Column(new(0, 1.4f, 0), 8, 0.34f, 0.34f, 0.35f)
        .With(Paint.Navy).Box(new(-0.12f, 1.82f, -0.31f), new(0.12f, 0.04f, 0.04f)).Box(new(0.12f, 1.82f, -0.31f), new(0.12f, 0.04f, 0.04f));

    public static ModelMaker TinOffPost(Color paint)
    {
        var post = Post(448);
        post.At(new(0.6f, 0.33f, -0.5f), yaw: 30, roll: 90);
        return post.With(Paint.Tin).Column(default, 8, 0.32f, 0.32f, 0.75f).With(paint).Column(new(0, 0.2f, 0), 8, 0.34f, 0.34f, 0.35f).At(default);
    }

    /// <summary>A grey cupboard with a lamp that shows whether it is on.</summary>
    public static ModelMaker FuseBox(bool isOn) => new ModelMaker(449) { Variation = 0.04f }
        .With(Paint.Tin).Box(new(0, 0.9f, 0), new(0.9f, 1.6f, 0.5f), 0.04f).With(Palette.Danger)
        .Box(new(0.1f, isOn ? 1.25f : 0.85f, -0.32f), new(0.14f, 0.4f, 0.14f))
        .With(isOn ? Palette.Held : Paint.Iron, glows: isOn).Ball(new(0, 1.85f, 0), new(0.16f));

    /// <summary>A prop of wood, either standing or still on the ground.</summary>
    public static ModelMaker Beam(bool stands)
    {
        var beam = new ModelMaker(450) { Variation = 0.06f }.With(Paint.Planks);
        if (!stands)
            return beam.At(new(0, 0.18f, 0), yaw: 15).Box(default, new(2.6f, 0.3f, 0.3f)).At(new(0.3f, 0.45f, 0.2f), yaw: -25)
                .Box(default, new(2.2f, 0.26f, 0.26f)).At(default);
        return beam.Box(new(-1, 1.2f, 0), new(0.3f, 2.4f, 0.3f)).Box(new(1, 1.2f, 0), new(0.3f, 2.4f, 0.3f)).Box(new(0, 2.5f, 0), new(2.6f, 0.3f, 0.36f));
    }

    /// <summary>A cage with a canary in it.</summary>
    public static ModelMaker Canary()
    {
        var cage = new ModelMaker(451) { Variation = 0.03f }.With(Paint.Brass).Column(default, 10, 0.45f, 0.45f, 0.08f)
            .Column(new(0, 0.95f, 0), 10, 0.45f, 0.1f, 0.3f);
        for (var i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
            cage.Box(new(sin * 0.42f, 0.5f, cos * 0.42f), new(0.03f, 0.95f, 0.03f));
        }
        return cage.With(Paint.Yellow).Ball(new(0, 0.42f, 0), new(0.15f, 0.15f, 0.2f)).Ball(new(0, 0.6f, -0.12f), new(0.1f)).With(Palette.Danger)
            .Box(new(0, 0.59f, -0.24f), new(0.04f, 0.04f, 0.08f));
    }

    /// <summary>A camera on three legs, with a cloth.</summary>
    public static ModelMaker Tripod()
    {
        var stand = new ModelMaker(453) { Variation = 0.04f };
        for (var leg = 0; leg < 3; leg++)
            stand.At(new(0, 1.5f, 0), yaw: leg * 120, pitch: 160).With(Paint.Wood).Column(default, 4, 0.05f, 0.06f, 1.6f);
        return stand.At(default).With(Paint.DarkWood).Box(new(0, 1.7f, 0), new(0.6f, 0.55f, 0.5f), 0.03f).With(Paint.Brass)
            .Column(new(0, 1.62f, 0.3f), 8, 0.16f, 0.16f, 0.16f).With(Paint.Rubber).Box(new(0, 1.72f, -0.4f), new(0.66f, 0.62f, 0.35f), 0.05f);
    }

    /// <summary>A thick candle on a stone, lit or not.</summary>
    public static ModelMaker Candle(bool isLit)
    {
        var candle = new ModelMaker(452) { Variation = 0.04f }.With(Palette.Rock).Column(default, 7, 0.5f, 0.42f, 0.5f).With(Paint.White)
            .Column(new(0, 0.5f, 0), 8, 0.2f, 0.18f, 0.7f).With(Paint.Rubber).Box(new(0, 1.24f, 0), new(0.03f, 0.1f, 0.03f));
        return isLit ? candle.With(Palette.Held, glows: true).Ball(new(0, 1.42f, 0), new(0.12f, 0.24f, 0.12f)) : candle;
    }

    /// <summary>One of two parts for a Searchlight: a round mirror on a stand, or the glass before it.</summary>
    public static ModelMaker LampPart(bool isGlass) => new ModelMaker(454) { Variation = 0.03f }
        .With(Paint.DarkWood).Box(new(0, 0.12f, 0), new(1, 0.24f, 0.5f)).At(new(0, 0.95f, 0), pitch: 80).With(Paint.Brass)
        .Column(default, 12, 0.75f, 0.75f, 0.12f)
        .With(isGlass ? Paint.Ice : Paint.Lens, glows: !isGlass).Column(new(0, 0.06f, 0), 12, 0.62f, 0.62f, 0.1f).At(default);

    /// <summary>A bus stop, whose lamp is lit or not.</summary>
    public static ModelMaker BusStop(bool isLit) => new ModelMaker(455) { Variation = 0.04f }
        .With(Paint.Iron).Box(new(-0.9f, 1.3f, 0), new(0.12f, 2.6f, 0.12f)).With(Paint.Yellow).Box(new(-0.9f, 2.2f, -0.1f), new(0.8f, 0.6f, 0.08f), 0.03f)
        .With(Paint.Navy).Box(new(-0.9f, 2.2f, -0.15f), new(0.5f, 0.1f, 0.02f)).With(isLit ? Palette.Held : Paint.Iron, glows: isLit)
        .Ball(new(-0.9f, 2.75f, 0), new(0.18f))
        .With(Paint.Planks).Box(new(0.4f, 0.5f, 0), new(1.7f, 0.1f, 0.5f)).With(Paint.DarkWood).Box(new(-0.25f, 0.25f, 0), new(0.12f, 0.5f, 0.4f))
        .Box(new(1.05f, 0.25f, 0), new(0.12f, 0.5f, 0.4f));

    /// <summary>A gramophone on a box.</summary>
    public static ModelMaker Gramophone() => new ModelMaker(456) { Variation = 0.04f }
        .With(Paint.DarkWood).Box(new(0, 0.45f, 0), new(0.9f, 0.9f, 0.8f), 0.03f).With(Paint.Rubber).Column(new(0, 0.9f, 0), 12, 0.36f, 0.36f, 0.06f)
        .At(new(0.1f, 1, 0.3f), pitch: -50).With(Paint.Brass).Column(default, 9, 0.07f, 0.12f, 0.6f).Column(new(0, 0.6f, 0), 9, 0.12f, 0.55f, 0.6f).At(default);

    /// <summary>Bedding: either untidy, or folded with a pillow on top.</summary>
    public static ModelMaker Bedding(Color cloth, bool isFolded)
    {
        var heap = new ModelMaker(457) { Variation = 0.04f };
        if (isFolded)
            return heap.With(cloth).Box(new(0, 0.15f, 0), new(1, 0.3f, 0.8f), 0.05f).Box(new(0, 0.4f, 0), new(0.9f, 0.2f, 0.7f), 0.05f).With(Paint.White)
                .Ball(new(0, 0.6f, 0), new(0.42f, 0.14f, 0.3f));
        return heap.With(cloth).Ball(new(0.1f, 0.2f, 0), new(0.8f, 0.35f, 0.6f), roughness: 0.3f)
            .Ball(new(-0.5f, 0.15f, 0.4f), new(0.5f, 0.25f, 0.4f), roughness: 0.3f)
            .At(new(0.7f, 0.25f, -0.3f), roll: 35).With(Paint.White).Ball(default, new(0.42f, 0.16f, 0.3f)).At(default);
    }

    private static ModelMaker Post(int seed) => new ModelMaker(seed) { Variation = 0.05f }.With(Paint.DarkWood).Box(new(0, 0.6f, 0), new(0.2f, 1.2f, 0.2f));

    private static ModelMaker Apples(int seed, float height)
    {
        var place = new Vector3(0.7f, height, 0);
        var maker = new ModelMaker(seed) { Variation = 0.05f }.With(Paint.DarkWood).Box(new(0, 1.3f, 0), new(0.12f, 2.6f, 0.12f))
            .Box(new(0.35f, 2.55f, 0), new(0.8f, 0.1f, 0.1f))
            .With(Paint.Wood).Column(place, 8, 0.34f, 0.45f, 0.42f);
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            maker.With(i % 3 == 0 ? Paint.Yellow : Paint.Red)
                .Ball(place + (i == 5 ? new Vector3(0, 0.55f, 0) : new(sin * 0.24f, 0.46f, cos * 0.24f)), new(0.15f));
        }
        return maker;
    }

    private static ModelMaker Hen(ModelMaker maker, float height)
    {
        var seat = new Vector3(0, height, 0);
        maker.With(Paint.White).Ball(seat + new Vector3(0, 0.3f, 0), new(0.32f, 0.3f, 0.44f))
            .Ball(seat + new Vector3(0, 0.68f, -0.32f), new(0.15f, 0.18f, 0.15f));
        maker.With(Paint.Cream).Box(seat + new Vector3(0, 0.5f, 0.42f), new(0.1f, 0.36f, 0.2f));
        return maker.With(Paint.Red).Box(seat + new Vector3(0, 0.9f, -0.32f), new(0.05f, 0.12f, 0.2f)).With(Paint.Yellow)
            .Box(seat + new Vector3(0, 0.66f, -0.52f), new(0.07f, 0.06f, 0.12f));
    }
}
