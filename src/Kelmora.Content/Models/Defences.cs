namespace Kelmora.Content.Models;

/// <summary>Models of what stands between a base and the horde.</summary>
internal static class Defences
{
    /// <summary>The length of one piece of fence, along x.</summary>
    public const float PicketLength = 3;

    /// <summary>Eight pickets, one in another colour, and a post with a lamp.</summary>
    public static ModelMaker Pickets()
    {
        var fence = new ModelMaker(320) { Variation = 0.07f };
        for (var rail = 0; rail < 2; rail++)
            fence.With(Paint.Wood).Box(new(0, 0.42f + rail * 0.5f, -0.08f), new(PicketLength, 0.12f, 0.08f));
        for (var i = 0; i < 7; i++)
        {
            fence.At(new(-1.3f + i * 0.4f, 0, 0), roll: (i * 37 % 7 - 3) * 1.2f);
            fence.With(i == 4 ? Paint.Teal : Paint.White).Box(new(0, 0.62f, 0), new(0.34f, 1.24f + i % 3 * 0.08f, 0.08f), 0, 0.7f);
        }
        fence.At(new(PicketLength / 2, 0, 0));
        fence.With(Paint.DarkWood).Box(new(0, 0.8f, 0), new(0.24f, 1.6f, 0.24f));
        return fence.With(Palette.Held, glows: true).Box(new(0, 1.72f, 0), new(0.3f, 0.26f, 0.3f)).At(default);
    }

    /// <summary>A gate with two heavy wings between stone posts.</summary>
    public static ModelMaker Gate()
    {
        var gate = new ModelMaker(321) { Variation = 0.06f };
        for (var side = -1; side <= 1; side += 2)
        {
            gate.With(Paint.Wood).Box(new(side * 0.95f, 1, 0), new(1.8f, 1.7f, 0.16f));
            gate.With(Paint.Iron).Box(new(side * 0.95f, 1.4f, 0), new(1.84f, 0.14f, 0.22f)).Box(new(side * 0.95f, 0.5f, 0), new(1.84f, 0.14f, 0.22f));
        }
        return gate.With(Paint.Red).Box(new(0.5f, 1, 0.1f), new(0.36f, 1.5f, 0.08f));
    }

    public static ModelMaker GatePosts()
    {
        var posts = new ModelMaker(322) { Variation = 0.05f };
        for (var side = -1; side <= 1; side += 2)
            posts.With(Palette.Rock).Box(new(side * 2.15f, 1, 0), new(0.6f, 2.4f, 0.6f), 0.08f);
        return posts;
    }

    /// <summary>The lamps that stand on the posts of a gate.</summary>
    public static ModelMaker GateLamps()
    {
        var size = new Vector3(0.36f, 0.3f, 0.36f);
        return new ModelMaker(322) { Variation = 0.05f }.Lamp(new(-2.15f, 2.36f, 0), size).Lamp(new(2.15f, 2.36f, 0), size);
    }

    /// <summary>A bunker: low and rounded, with a slit.</summary>
    public static ModelMaker Bunker(Color rim)
    {
        var bunker = new ModelMaker(323) { Variation = 0.04f };
        bunker.With(Paint.Cream).Box(new(0, 0.85f, 0), new(3.4f, 1.7f, 2.6f), 0.3f, 0.86f);
        bunker.With(rim).Box(new(0, 1.74f, 0), new(3.1f, 0.16f, 2.4f), 0.05f);
        bunker.With(Paint.Iron).Box(new(0, 1.84f, 0), new(2.5f, 0.12f, 1.8f));
        return bunker.With(Paint.Rubber).Box(new(0, 1.1f, 1.16f), new(2.2f, 0.34f, 0.16f));
    }

    public static ModelMaker BunkerSandbags()
    {
        var bags = new ModelMaker(324) { Variation = 0.08f };
        for (var i = 0; i < 4; i++)
            bags.With(Paint.Canvas).Ball(new(-1.2f + i * 0.8f, 0.2f, 1.75f), new(0.46f, 0.24f, 0.3f));
        return bags;
    }

    /// <summary>Planks on posts, for buildings on free ground.</summary>
    public static ModelMaker Terrace(float width, float depth)
    {
        var terrace = new ModelMaker(325) { Variation = 0.06f };
        for (var plank = 0; plank < (int)width; plank++)
            terrace.With(Paint.Planks * (plank % 2 == 0 ? 1 : 0.93f)).Box(new(plank + 0.5f - width / 2, -0.06f, 0), new(0.96f, 0.12f, depth));
        for (var post = 0; post < 4; post++)
            terrace.With(Paint.DarkWood).Box(new((post % 2 - 0.5f) * (width - 0.6f), -2.1f, (post / 2 - 0.5f) * (depth - 0.6f)), new(0.4f, 4, 0.4f));
        return terrace;
    }

    /// <summary>A shelf of lamps that are still lit.</summary>
    public static ModelMaker LampShed()
    {
        var shed = new ModelMaker(326) { Variation = 0.05f };
        shed.With(Paint.Wood).Box(new(0, 0.06f, 0), new(3, 0.12f, 1.4f)).Box(new(0, 1.1f, -0.6f), new(3, 2.1f, 0.12f));
        for (var shelf = 0; shelf < 2; shelf++)
        {
            shed.With(Paint.DarkWood).Box(new(0, 0.62f + shelf * 0.72f, -0.2f), new(2.8f, 0.08f, 0.7f));
            for (var lamp = 0; lamp < 4; lamp++)
                shed.Lamp(new(-1.05f + lamp * 0.7f, 0.86f + shelf * 0.72f, -0.15f + lamp % 2 * 0.1f), new(0.3f, 0.4f, 0.3f));
        }
        shed.At(new(0, 2.3f, -0.05f), pitch: 14);
        return shed.With(Paint.Teal).Box(default, new(3.4f, 0.14f, 1.9f)).At(default);
    }

    /// <summary>One wing of a gate, around its middle.</summary>
    public static ModelMaker GateWing() => new ModelMaker(327) { Variation = 0.06f }
        .With(Paint.Wood).Box(new(0, 1, 0), new(1.8f, 1.7f, 0.16f))
        .With(Paint.Iron).Box(new(0, 1.4f, 0), new(1.84f, 0.14f, 0.22f)).Box(new(0, 0.5f, 0), new(1.84f, 0.14f, 0.22f))
        .With(Paint.Red).Box(new(0, 1, 0.1f), new(0.3f, 1.5f, 0.08f));

    /// <summary>The posts of a barrier on both sides of a road, with a lamp each.</summary>
    public static ModelMaker BarrierPosts()
    {
        var posts = new ModelMaker(328) { Variation = 0.05f };
        for (var side = -1; side <= 1; side += 2)
            posts.With(Palette.Rock).Box(new(side * 3.9f, 0.6f, 0.3f), new(0.7f, 1.2f, 0.7f), 0.06f)
                .Lamp(new(side * 3.9f, 1.32f, 0.3f), new(0.3f, 0.26f, 0.3f));
        return posts;
    }

    /// <summary>The red and white bar of a barrier, half as long as the road is wide.</summary>
    public static ModelMaker BarrierBar()
    {
        var bar = new ModelMaker(329) { Variation = 0.04f };
        for (var i = 0; i < 6; i++)
            bar.With(i % 2 == 0 ? Paint.Red : Paint.White).Box(new((i - 2.5f) * 0.62f, 0.85f, 0), new(0.62f, 0.26f, 0.14f));
        return bar.With(Paint.Iron).Box(new(-1.4f, 0.4f, 0), new(0.12f, 0.8f, 0.12f));
    }

    /// <summary>An iron box with a slot for a handle.</summary>
    public static ModelMaker LeverBox() => new ModelMaker(332) { Variation = 0.04f }
        .With(Palette.BaseMetal).Box(new(0, 0.45f, 0), new(0.8f, 0.9f, 0.6f), 0.04f).With(Paint.Rubber).Box(new(0, 0.92f, 0), new(0.14f, 0.04f, 0.44f));

    public static ModelMaker LeverHandle() => new ModelMaker(333) { Variation = 0.03f }
        .At(new(0, 0.9f, 0), pitch: -18).With(Paint.Iron).Box(new(0, 0.35f, 0), new(0.1f, 0.7f, 0.1f)).With(Palette.Danger)
        .Box(new(0, 0.78f, 0), new(0.22f, 0.26f, 0.22f)).At(default);

    /// <summary>A gangway from the sand up to a deck, along z, with a rope on either side.</summary>
    public static ModelMaker Gangway()
    {
        const float length = 8.6f, width = 1.5f;
        var (plank, rope) = (Color.Hex(0xA38C68), Color.Hex(0x66503A));
        var way = new ModelMaker(417) { Variation = 0.08f };
        for (var z = 0.2f; z < length; z += 0.43f)
            way.With(plank).Box(new(0, 0, z), new(width, 0.1f, 0.38f));
        foreach (var side in (ReadOnlySpan<float>)[-width / 2, width / 2])
        {
            way.With(rope).Box(new(side, -0.1f, length / 2), new(0.14f, 0.2f, length)).Box(new(side, 0.95f, length / 2), new(0.06f, 0.06f, length));
            for (var z = 0.3f; z < length; z += 2)
                way.Box(new(side, 0.45f, z), new(0.1f, 1.05f, 0.1f));
        }
        return way;
    }
}
