namespace Kelmora.Content.Models;

/// <summary>
/// The buildings of a base: a square floor of planks, and one large thing on the roof that says what it is. Each call
/// makes a building at one level, counted from 0, with a lamp for each. They look along +z.
/// </summary>
internal static class Houses
{
    /// <summary>How high a turret stands in the crow's nest.</summary>
    public const float NestHeight = 5.06f;

    private const float Floor = 0.2f;

    /// <summary>A shed with a large coin on it.</summary>
    public static void Mint(SceneObject house, int level)
    {
        var height = 1.2f + 0.32f * level;
        var shape = StartFloor(20, level + 1);
        shape.With(Paint.Cream).Box(new(0, Floor + height / 2, -0.4f), new(2.4f, height, 1.9f));
        shape.With(Paint.DarkWood).Box(new(-0.6f, Floor + 0.42f, 0.56f), new(0.46f, 0.84f, 0.08f));
        shape.Lamp(new(0.6f, Floor + 0.72f, 0.56f), new(0.5f, 0.4f, 0.08f));
        shape.With(level == 4 ? Paint.Gold : Paint.Red).Box(new(0, Floor + height + 0.3f, -0.4f), new(2.75f, 0.6f, 2.25f), taper: 0.62f);
        if (level >= 1)
            shape.With(Paint.Iron).Box(new(-0.95f, Floor + height + 0.5f, -1.05f), new(0.36f, 1, 0.36f));
        if (level >= 3)
            shape.With(Paint.Iron).Box(new(0.95f, Floor + height + 0.5f, -1.05f), new(0.36f, 1, 0.36f));
        for (var pile = 0; pile <= level; pile++)
            shape.With(Paint.Gold * 0.95f).Column(new(1.38f - 0.46f * pile, Floor, 1.16f), 6, 0.2f, 0.2f, 0.26f + pile % 2 * 0.12f);
        house.Part("House", shape);

        var coin = new ModelMaker(21) { Variation = 0.04f };
        var radius = 0.76f + 0.14f * level;
        coin.With(Paint.Gold * 1.12f).Column(new(0, -0.11f, 0), 9, radius, radius, 0.22f);
        coin.With(Paint.Gold * 0.88f).Column(new(0, -0.14f, 0), 9, radius * 0.72f, radius * 0.72f, 0.28f);
        coin.With(Paint.Gold * 1.2f).Box(default, new(radius * 0.42f, 0.34f, radius * 0.42f));
        house.Joint("Stand", new(0, Floor + height + 0.78f, 0.12f), pitch: 48).Part($"Coin{level}", coin);
    }

    /// <summary>A huge key in a drum.</summary>
    public static void Windup(SceneObject house)
    {
        var shape = StartFloor(22, 1);
        shape.With(Paint.Teal).Column(new(0, Floor, -0.1f), 10, 1.45f, 1.38f, 0.8f);
        shape.With(Paint.Cream).Column(new(0, Floor + 0.8f, -0.1f), 10, 1.25f, 1.1f, 0.1f);
        shape.With(Paint.Brass).Column(new(0, Floor + 0.9f, -0.1f), 6, 0.3f, 0.26f, 0.25f);
        house.Part("House", shape);

        var key = new ModelMaker(23) { Variation = 0.04f };
        key.With(Paint.Gold).Column(default, 6, 0.17f, 0.17f, 0.5f);
        key.Box(new(0, 0.75f, 0), new(1.1f, 0.62f, 0.36f));
        for (var side = -1; side <= 1; side += 2)
        {
            key.At(new(side * 0.98f, 0.92f, 0), roll: side * 8);
            key.With(Paint.Gold * 1.08f).Box(default, new(1.02f, 1.25f, 0.42f), 0.16f);
            key.With(Paint.DarkWood).Box(default, new(0.36f, 0.5f, 0.46f));
        }
        house.Part("Key", key, new(0, Floor + 1.1f, -0.1f));
    }

    /// <summary>A pencil as long as the house.</summary>
    public static void WorksOffice(SceneObject house)
    {
        var shape = StartFloor(24, 2);
        shape.With(Paint.Cream).Box(new(0, Floor + 0.82f, -0.5f), new(2.9f, 1.65f, 1.9f));
        shape.With(Paint.Iron).At(new(0, Floor + 1.78f, -0.5f), pitch: 9).Box(default, new(3.2f, 0.2f, 2.2f)).At(default);
        for (var stripe = 0; stripe < 6; stripe++)
        {
            shape.At(new(-1.25f + stripe * 0.5f, Floor + 1.2f, 0.82f), pitch: 32);
            shape.With(stripe % 2 == 0 ? Paint.Teal : Paint.White).Box(default, new(0.5f, 0.09f, 0.85f));
        }
        shape.At(default);
        shape.With(Paint.Wood).Box(new(0, Floor + 0.5f, 0.62f), new(2.2f, 0.16f, 0.5f));
        shape.Lamp(new(0, Floor + 0.88f, 0.47f), new(1.6f, 0.4f, 0.06f));
        house.Part("House", shape);

        var pencil = new ModelMaker(25) { Variation = 0.04f };
        pencil.At(new(-1.45f, 0, 0), roll: -90);
        pencil.With(Paint.Yellow * 1.1f).Column(default, 6, 0.3f, 0.3f, 2.5f);
        pencil.With(Paint.Cream).Column(new(0, 2.5f, 0), 6, 0.3f, 0.11f, 0.5f);
        pencil.With(Paint.Rubber).Column(new(0, 3, 0), 6, 0.11f, 0.02f, 0.2f);
        pencil.With(Paint.Tin).Column(new(0, -0.2f, 0), 6, 0.31f, 0.31f, 0.2f);
        pencil.With(Paint.Red).Column(new(0, -0.5f, 0), 6, 0.28f, 0.3f, 0.3f);
        house.Joint("Stand", new(0, Floor + 2.16f, -0.35f), yaw: -12, roll: 6).Part("Pencil", pencil);
    }

    /// <summary>A telephone on a slanted board.</summary>
    public static void Switchboard(SceneObject house)
    {
        var shape = StartFloor(26, 2);
        shape.With(Paint.DarkWood).Box(new(0, Floor + 0.48f, -0.1f), new(2.7f, 0.95f, 1.9f));
        shape.With(Paint.Navy).At(new(0, Floor + 1.6f, -0.45f), pitch: -34).Box(default, new(2.5f, 1.6f, 0.24f)).At(default);
        house.Part("House", shape);
        var board = house.Joint("Board", new(0, Floor + 1.6f, -0.45f), pitch: -34);
        for (var row = 0; row < 3; row++)
        {
            var lamps = new ModelMaker(27 + row) { Variation = 0.11f };
            for (var i = 0; i < 4; i++)
                if ((i + row) % 3 != 0)
                    lamps.Lamp(new(-0.84f + i * 0.56f, 0.48f - row * 0.46f, 0.14f), new(0.3f, 0.24f, 0.08f));
                else
                    lamps.With(Paint.Iron * 1.3f).Box(new(-0.84f + i * 0.56f, 0.48f - row * 0.46f, 0.14f), new(0.3f, 0.24f, 0.08f));
            board.Part($"Row{row}", lamps);
        }
        var handset = new ModelMaker(30) { Variation = 0.04f };
        handset.With(Paint.Red).Box(new(0, 0.2f, 0), new(2.1f, 0.3f, 0.34f), 0.08f);
        for (var side = -1; side <= 1; side += 2)
            handset.With(Paint.Red * 1.08f).Column(new(side * 1.1f, -0.22f, 0), 8, 0.42f, 0.32f, 0.5f);
        house.Joint("Stand", new(0, Floor + 2.42f, -0.95f), pitch: 20).Part("Handset", handset);
    }

    /// <summary>Soft wheels on one axle.</summary>
    public static void Polisher(SceneObject house, int level)
    {
        var width = 1.75f + 0.65f * level;
        var shape = StartFloor(31, level + 1);
        shape.With(Paint.Verdigris).Box(new(0, Floor + 0.35f, -0.4f), new(width, 0.7f, 1.5f), taper: 1.08f);
        shape.With(Paint.Iron * 0.8f).Box(new(0, Floor + 0.71f, -0.4f), new(width - 0.3f, 0.04f, 1.25f));
        for (var side = -1; side <= 1; side += 2)
            shape.With(Paint.Iron).Box(new(side * (width / 2 + 0.06f), Floor + 0.75f, -0.4f), new(0.16f, 1.1f, 0.4f));
        shape.With(Paint.Iron).Box(new(0, Floor + 0.16f, 1.0f), new(0.7f, 0.32f, 0.5f));
        shape.With(Paint.White).Ball(new(0, Floor + 0.5f, 1.0f), new(0.24f));
        house.Part("House", shape);

        var wheels = new ModelMaker(32) { Variation = 0.07f };
        wheels.With(Paint.Iron).Bar(default, 5, 0.1f, width + 0.3f);
        for (var i = 0; i <= level; i++)
            wheels.With(i % 2 == 0 ? Paint.White : Color.Hex(0xE8B7A8)).Bar(new((i - level / 2f) * 0.66f, 0, 0), 9, 0.9f, 0.5f);
        house.Part($"Wheels{level}", wheels, new(0, Floor + 1.15f, -0.4f));
    }

    /// <summary>A striped tent with a teapot on top.</summary>
    public static void TeaTent(SceneObject house, int level)
    {
        var size = 1 + 0.1f * level;
        var shape = StartFloor(33, level + 1);
        shape.With(Paint.Cream).Column(new(0, Floor, -0.15f), 8, 1.2f * size, 1.2f * size, 1);
        shape.With(Paint.DarkWood).Box(new(0, Floor + 0.45f, 1.1f * size - 0.14f), new(0.6f, 0.9f, 0.1f));
        var (eaves, top) = (Floor + 1.05f, Floor + 1.05f + 0.75f * size);
        for (var i = 0; i < 8; i++)
        {
            shape.With(i % 2 == 0 ? Paint.Red : Paint.White);
            var (a, b) = (Around(i, 1.56f * size, eaves), Around(i + 1, 1.56f * size, eaves));
            var (c, d) = (Around(i, 0.3f, top), Around(i + 1, 0.3f, top));
            shape.Triangle(a, b, c).Triangle(b, d, c);
            shape.With(Paint.DarkWood).Triangle(b, a, new(0, eaves, -0.15f));
        }
        for (var cup = 0; cup <= level; cup++)
            shape.With(cup % 2 == 0 ? Paint.White : Paint.Teal).Column(new(1.32f - 1.3f * cup, Floor, 1.3f), 6, 0.13f, 0.2f, 0.26f);
        house.Part("House", shape);

        var pot = new ModelMaker(34) { Variation = 0.05f };
        var radius = 0.63f + 0.13f * level;
        pot.With(Paint.Teal).Ball(new(0, radius * 0.7f, 0), new(radius, radius * 0.8f, radius), 1);
        pot.At(new(radius * 0.75f, radius * 0.55f, 0), roll: -52).Column(default, 5, 0.16f, 0.09f, radius * 0.95f);
        pot.At(new(-radius * 1.05f, radius * 0.7f, 0)).Box(default, new(0.14f, radius * 0.8f, 0.16f), 0.04f).At(default);
        house.Part("Pot", pot, new(0, top - 0.12f, -0.15f));
        var lid = new ModelMaker(35);
        lid.With(Paint.White).Column(default, 7, radius * 0.5f, radius * 0.3f, 0.14f);
        lid.With(Paint.Red).Ball(new(0, 0.22f, 0), new(0.12f));
        house.Joint("Stand", new(0, top - 0.12f + radius * 1.42f, -0.15f)).Part($"Lid{level}", lid);

        static Vector3 Around(int i, float radius, float height)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 8);
            return new(sin * radius, height, cos * radius - 0.15f);
        }
    }

    /// <summary>A house with one ear; at higher levels, with a pair of them and with a larger pair.</summary>
    public static void BigEar(SceneObject house, int level)
    {
        var shape = StartFloor(36, level + 1);
        shape.With(Paint.Iron).Box(new(0, Floor + 0.67f, -0.5f), new(1.5f, 1.35f, 1.4f), 0.08f, 0.9f);
        shape.With(Paint.Tin).Box(new(0, Floor + 1.4f, -0.5f), new(1.2f, 0.16f, 1.1f));
        shape.Lamp(new(0, Floor + 0.6f, 0.2f), new(0.7f, 0.36f, 0.08f));
        if (level == 2)
            for (var i = -2; i <= 2; i++)
                shape.With(Paint.Iron).At(new(i * 0.55f, Floor + 3.5f - i * i * 0.12f, -1.5f), roll: -i * 16).Box(default, new(0.6f, 0.16f, 0.16f));
        shape.At(default);
        house.Part("House", shape);

        if (level == 0)
        {
            house.Joint("Stand", new(0, Floor + 1.9f, -0.4f), pitch: -38).Part("EarL0", Ear(1));
            return;
        }
        var size = level == 2 ? 1.2f : 1;
        house.Joint("Stand", new(-1.02f * size, Floor + 1.75f, -0.4f), yaw: -14, pitch: -38).Part($"EarL{level}", Ear(size));
        house.Joint("Stand", new(1.02f * size, Floor + 1.75f, -0.4f), yaw: 14, pitch: -38).Part($"EarR{level}", Ear(-size));
    }

    /// <summary>A giant hard hat.</summary>
    public static void Outfitter(SceneObject house, int level)
    {
        var shape = StartFloor(38, level + 1);
        shape.With(Paint.White).Column(new(0, Floor, -0.15f), 8, 1, 1, 1.2f);
        shape.With(Paint.Red).Box(new(0, Floor + 0.55f, 0.82f), new(0.9f, 1.1f, 0.1f));
        for (var rail = 0; rail < level; rail++)
        {
            var x = rail == 0 ? 1.5f : -1.5f;
            shape.With(Paint.Iron).Box(new(x, Floor + 0.55f, 1.1f), new(0.08f, 1.1f, 0.08f)).Box(new(x, Floor + 0.55f, 0), new(0.08f, 1.1f, 0.08f))
                .Box(new(x, Floor + 1.1f, 0.55f), new(0.08f, 0.08f, 1.2f));
            for (var i = 0; i < 3; i++)
                shape.With(i == 0 ? Paint.Red : i == 1 ? Paint.Teal : Paint.Yellow).Box(new(x, Floor + 0.72f, 0.2f + i * 0.35f), new(0.34f, 0.66f, 0.1f));
        }
        house.Part("House", shape);

        var hat = new ModelMaker(39) { Variation = 0.05f };
        var size = 1 + 0.07f * level;
        hat.With(Palette.Squad).Ball(default, new Vector3(1.5f, 1.05f, 1.5f) * size, 1);
        hat.With(Palette.Squad * 0.88f).Column(new(0, -0.2f, 0.12f), 10, 1.72f * size, 1.6f * size, 0.14f);
        hat.With(Paint.White);
        for (var i = -2; i <= 2; i++)
        {
            // A ridge from the brow to the neck.
            var (sin, cos) = MathF.SinCos(i * 34 * Scalar.ToRadians);
            hat.At(new Vector3(0, cos * 1.03f, sin * 1.48f) * size, pitch: i * 29).Box(default, new Vector3(0.34f, 0.16f, 0.94f) * size);
        }
        hat.At(default);
        if (level >= 1)
            hat.With(Palette.Held, glows: true).Ball(new(0, 0.45f, 1.5f * size), new(0.26f));
        house.Joint("Stand", new(0, Floor + 1.32f, -0.15f), pitch: 6).Part($"Hat{level}", hat);
    }

    /// <summary>A price tag beside a person who holds something that isn't paid for.</summary>
    public static void PriceTag(SceneObject place)
    {
        var shape = new ModelMaker(40) { Variation = 0.04f };
        shape.With(Paint.Cream).Box(default, new(0.8f, 0.5f, 0.08f), 0.04f).With(Paint.Red).Box(new(-0.3f, 0, 0), new(0.1f, 0.5f, 0.12f));
        shape.With(Paint.Gold).At(new(0.1f, 0, 0.06f), pitch: 90).Column(default, 10, 0.18f, 0.18f, 0.06f);
        place.Part("Tag", shape, pitch: -35, roll: 12);
    }

    /// <summary>A mast with a tub on top, into which another turret fits.</summary>
    public static void CrowsNest(SceneObject house)
    {
        var shape = StartFloor(41, 1, 2.6f);
        for (var leg = 0; leg < 4; leg++)
        {
            var side = new Vector3((leg & 1) * 2 - 1, 0, (leg & 2) - 1);
            shape.With(Paint.Wood).At(new(side.X * 0.85f, Floor, side.Z * 0.85f), pitch: -side.Z * 13, roll: side.X * 13).Column(default, 4, 0.13f, 0.1f, 3.2f);
        }
        shape.At(default);
        house.Part("House", shape);
        var mast = new ModelMaker(42) { Variation = 0.06f };
        mast.With(Paint.Wood).Column(default, 6, 0.24f, 0.18f, 4.2f);
        mast.With(Paint.DarkWood).Column(new(0, 4, 0), 9, 0.62f, 0.95f, 0.85f);
        mast.With(Paint.Brass).Column(new(0, 4.4f, 0), 9, 0.83f, 0.87f, 0.16f);
        mast.With(Paint.Planks).Column(new(0, 4.83f, 0), 9, 0.8f, 0.8f, 0.04f);
        mast.With(Paint.Wood).Box(new(-0.8f, 5.4f, -0.3f), new(0.08f, 1.4f, 0.08f));
        var sway = house.Part("Mast", mast, new(0, Floor, 0));
        sway.Part("Flag", new ModelMaker(43).With(Palette.Squad).Box(new(-0.6f, 0, 0), new(1.2f, 0.55f, 0.06f)), new(-0.84f, 5.75f, -0.3f));
    }

    /// <summary>A bell under a small roof, and a table that is laid.</summary>
    public static void DinnerBell(SceneObject house)
    {
        var shape = StartFloor(48, 1, 3);
        for (var side = -1; side <= 1; side += 2)
            shape.With(Paint.DarkWood).Box(new(side * 0.9f, Floor + 1.5f, 0.5f), new(0.2f, 3, 0.2f));
        shape.With(Paint.DarkWood).Box(new(0, Floor + 2.9f, 0.5f), new(2.2f, 0.18f, 0.22f));
        shape.With(Paint.Red).Box(new(0, Floor + 3.2f, 0.5f), new(2.7f, 0.36f, 1.3f), taper: 0.5f);
        shape.With(Paint.White).Box(new(0, Floor + 0.72f, -0.85f), new(2.1f, 0.1f, 0.9f)).With(Paint.Planks)
            .Box(new(-0.8f, Floor + 0.34f, -0.85f), new(0.14f, 0.68f, 0.6f)).Box(new(0.8f, Floor + 0.34f, -0.85f), new(0.14f, 0.68f, 0.6f));
        for (var plate = -1; plate <= 1; plate++)
            shape.With(Paint.Teal).Column(new(plate * 0.62f, Floor + 0.77f, -0.85f), 8, 0.2f, 0.24f, 0.06f);
        house.Part("House", shape);
        house.Part("Bell",
            new ModelMaker(49) { Variation = 0.03f }.With(Paint.Brass).Column(new(0, -1.15f, 0), 10, 0.62f, 0.26f, 0.95f).With(Paint.Iron)
                .Ball(new(0, -1.2f, 0), new(0.14f)), new(0, Floor + 2.8f, 0.5f));
    }

    /// <summary>A wheel on four legs, and a cart for what it brings up.</summary>
    public static void Mine(SceneObject house)
    {
        var shape = StartFloor(44, 2, 4.2f);
        shape.With(Paint.Rubber).Box(new(0.1f, Floor + 0.02f, -0.4f), new(1.5f, 0.06f, 1.5f));
        for (var leg = 0; leg < 4; leg++)
        {
            var side = new Vector3((leg & 1) * 2 - 1, 0, (leg & 2) - 1);
            shape.With(Paint.DarkWood).At(new(0.1f + side.X * 1.15f, Floor, -0.4f + side.Z * 1.15f), pitch: -side.Z * 15, roll: side.X * 15)
                .Column(default, 4, 0.16f, 0.12f, 4);
        }
        shape.At(default);
        shape.With(Paint.Cream).Box(new(1.45f, Floor + 0.6f, -1.5f), new(1, 1.2f, 0.9f));
        shape.With(Paint.Red).Box(new(1.45f, Floor + 1.35f, -1.5f), new(1.2f, 0.3f, 1.1f), taper: 0.7f);
        shape.With(Paint.Tin).Box(new(-1.3f, Floor + 0.45f, 1), new(0.9f, 0.6f, 1.2f), taper: 1.12f).With(Paint.Rubber)
            .Box(new(-1.3f, Floor + 0.74f, 1), new(0.8f, 0.04f, 1.1f));
        house.Part("House", shape);
        var wheel = new ModelMaker(45) { Variation = 0.05f };
        wheel.With(Paint.Red).Bar(default, 10, 1.05f, 0.28f);
        wheel.With(Paint.Cream).Bar(default, 10, 0.6f, 0.36f);
        wheel.With(Paint.Iron).Bar(default, 5, 0.16f, 0.7f);
        house.Joint("Stand", new(0.1f, Floor + 3.95f, -0.4f), yaw: 28).Part("Wheel", wheel);
        var gems = new ModelMaker(46) { Variation = 0.11f };
        foreach (var (x, z, size) in ((float, float, float)[])[(-0.18f, 0.2f, 0.3f), (0.2f, -0.1f, 0.36f), (-0.1f, -0.35f, 0.26f)])
            gems.With(Paint.Gem, glows: true).Ball(new(x, 0, z), new(size * 0.8f, size * 1.2f, size * 0.8f));
        house.Part("Gems", gems, new(-1.3f, Floor + 0.85f, 1));
    }

    private static ModelMaker StartFloor(int seed, int lamps, float size = 3.6f)
    {
        var shape = new ModelMaker(seed) { Variation = 0.045f };
        shape.With(Paint.Planks).Box(new(0, 0.06f, 0), new(size, 0.18f, size));
        shape.With(Paint.Planks * 0.74f).Box(new(0, 0.13f, 0), new(size - 0.26f, 0.14f, size - 0.26f));
        for (var i = 0; i < lamps; i++)
            shape.Lamp(new((i - (lamps - 1) / 2f) * 0.4f, 0.24f, size / 2 - 0.1f), new(0.24f, 0.2f, 0.18f));
        return shape;
    }

    /// <summary>Makes an ear that stands on its lobe. A negative size mirrors it.</summary>
    private static ModelMaker Ear(float size)
    {
        var shape = new ModelMaker(37) { Variation = 0.05f };
        var (side, large) = (MathF.Sign(size), MathF.Abs(size));
        var skin = Color.Hex(0xE3B496);
        shape.With(Color.Hex(0xA9694F)).Ball(new(0, 0.9f * large, 0), new Vector3(0.74f, 1.05f, 0.16f) * large);
        shape.With(Paint.Rubber).Box(new(side * -0.12f * large, 0.72f * large, 0.12f * large), new Vector3(0.3f, 0.4f, 0.2f) * large);
        for (var i = 0; i < 8; i++)
        {
            // From the lobe, around the outer edge, to where the ear joins the head.
            var angle = (-120 + i * 36) * Scalar.ToRadians;
            var (sin, cos) = MathF.SinCos(angle);
            var place = new Vector3(side * -cos * 0.82f, 0.95f - -sin * 1.12f, 0.12f) * large;
            shape.With(skin * (1 - i % 2 * 0.05f)).At(place, roll: side * -MathF.Atan2(sin * 1.12f, cos * 0.82f) / Scalar.ToRadians);
            shape.Box(default, new Vector3(0.34f, 0.84f, 0.46f) * large);
        }
        return shape.At(default);
    }
}
