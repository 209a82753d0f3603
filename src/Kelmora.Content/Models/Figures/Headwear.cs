namespace Kelmora.Content.Models;

/// <summary>Hats, glasses and hair, by which the player tells people apart from high above.</summary>
public static class Headwear
{
    /// <param name="tier">1: a white ridge; 2: a lamp in front; 3: a gold comb.</param>
    public static FigureMaker HardHat(this FigureMaker figure, int tier = 1)
    {
        var shapes = figure.On(Bone.Head).With(Palette.Squad);
        shapes.Column(new Vector3(0, 0.38f, 0), 8, 0.38f, 0.38f, 0.06f);
        shapes.With(Palette.Squad).Column(new Vector3(0, 0.43f, 0), 8, 0.33f, 0.2f, 0.2f);
        shapes.With(tier >= 3 ? Paint.Gold : Paint.White).Box(new Vector3(0, 0.62f, 0), new Vector3(0.08f, 0.1f, 0.52f));
        if (tier >= 2)
            shapes.With(Palette.Held, glows: true).Box(new Vector3(0, 0.52f, 0.32f), new Vector3(0.16f, 0.14f, 0.1f));
        return figure;
    }

    /// <summary>Adds a miner's helmet, with its lamp on the crown.</summary>
    public static FigureMaker Helmet(this FigureMaker figure)
    {
        var shapes = figure.On(Bone.Head).With(Palette.Squad);
        shapes.Column(new Vector3(0, 0.34f, 0), 8, 0.36f, 0.34f, 0.07f).Column(new Vector3(0, 0.41f, 0), 8, 0.32f, 0.19f, 0.19f);
        shapes.With(Palette.Held, glows: true).Column(new Vector3(0, 0.59f, 0), 4, 0.15f, 0.08f, 0.09f);
        return figure;
    }

    /// <summary>Adds a wide straw hat with a red feather.</summary>
    public static FigureMaker WideHat(this FigureMaker figure)
    {
        var straw = Color.Hex(0xD6B870);
        var shapes = figure.On(Bone.Head).With(straw);
        shapes.Column(new Vector3(0, 0.4f, 0), 8, 0.46f, 0.42f, 0.05f).With(straw * 1.1f).Column(new Vector3(0, 0.45f, 0), 8, 0.28f, 0.18f, 0.24f);
        shapes.At(new Vector3(-0.26f, 0.45f, 0), pitch: -18, roll: 14);
        shapes.With(Paint.Red).Box(new Vector3(0, 0.2f, 0), new Vector3(0.05f, 0.42f, 0.1f), 0, 0.4f);
        return figure;
    }

    /// <summary>Adds a straw hat with a band.</summary>
    public static FigureMaker SunHat(this FigureMaker figure)
    {
        var shapes = figure.On(Bone.Head).With(Color.White);
        shapes.Column(new Vector3(0, 0.4f, 0), 8, 0.5f, 0.44f, 0.05f).With(Color.White * 0.75f).Column(new Vector3(0, 0.45f, 0), 8, 0.3f, 0.28f, 0.07f);
        shapes.With(Color.White).Column(new Vector3(0, 0.52f, 0), 8, 0.28f, 0.2f, 0.15f);
        return figure;
    }

    public static FigureMaker Cap(this FigureMaker figure, Color color, bool hasVisor = true)
    {
        var shapes = figure.On(Bone.Head).With(color);
        shapes.Box(new Vector3(0, 0.48f, -0.02f), new Vector3(0.5f, 0.18f, 0.48f), 0.06f);
        if (hasVisor)
            shapes.With(color * 0.8f).Box(new Vector3(0, 0.42f, 0.27f), new Vector3(0.4f, 0.05f, 0.16f));
        return figure;
    }

    public static FigureMaker Goggles(this FigureMaker figure)
    {
        for (var side = -1; side <= 1; side += 2)
            figure.On(Bone.Head).With(Paint.White).Box(new Vector3(side * 0.12f, 0.37f, 0.24f), new Vector3(0.18f, 0.12f, 0.07f));
        return figure;
    }

    /// <summary>Adds goggles over the eyes, where no hat hides them.</summary>
    public static FigureMaker GogglesDown(this FigureMaker figure)
    {
        var shapes = figure.On(Bone.Head).With(Paint.Navy).Box(new Vector3(0, 0.27f, 0), new Vector3(0.5f, 0.07f, 0.48f));
        for (var side = -1; side <= 1; side += 2)
        {
            shapes.With(Paint.White).Box(new Vector3(side * 0.11f, 0.265f, 0.235f), new Vector3(0.2f, 0.14f, 0.07f));
            shapes.With(Paint.Teal).Box(new Vector3(side * 0.11f, 0.265f, 0.265f), new Vector3(0.13f, 0.08f, 0.03f));
        }
        return figure;
    }

    /// <summary>Adds hair in a knot.</summary>
    public static FigureMaker Knot(this FigureMaker figure, Color color)
    {
        var shapes = figure.On(Bone.Head).With(color).Box(new Vector3(0, 0.42f, -0.05f), new Vector3(0.5f, 0.24f, 0.46f), 0.08f);
        shapes.Ball(new Vector3(0, 0.6f, -0.1f), new Vector3(0.15f, 0.13f, 0.15f));
        return figure;
    }

    /// <summary>Adds a captain's cap, white and flat, and a beard.</summary>
    public static FigureMaker CaptainsCap(this FigureMaker figure)
    {
        var shapes = figure.On(Bone.Head).With(Paint.Navy).Column(new Vector3(0, 0.4f, 0), 8, 0.27f, 0.27f, 0.08f);
        shapes.With(Paint.White).Column(new Vector3(0, 0.47f, 0), 8, 0.3f, 0.38f, 0.1f).Column(new Vector3(0, 0.57f, 0), 8, 0.38f, 0.3f, 0.05f);
        shapes.With(Paint.White).Box(new Vector3(0, 0.06f, 0.17f), new Vector3(0.36f, 0.24f, 0.2f), 0.05f);
        return figure;
    }

    public static FigureMaker PointedCap(this FigureMaker figure, Color color)
    {
        figure.On(Bone.Head).With(color).Column(new Vector3(0, 0.38f, 0), 6, 0.33f, 0.18f, 0.2f).Column(new Vector3(0, 0.57f, -0.02f), 6, 0.18f, 0.02f, 0.2f);
        return figure;
    }

    /// <summary>
    /// Adds field glasses at tier 1, a brass telescope at the temple at tier 2, and two of them at tier 3.
    /// </summary>
    public static FigureMaker LongSight(this FigureMaker figure, int tier)
    {
        if (tier == 1)
            return figure.FieldGlasses();
        for (var i = 0; i < tier - 1; i++)
        {
            var shapes = figure.On(Bone.Head);
            // At the temples, below the brim of any hat.
            shapes.At(new Vector3(tier == 2 ? 0.3f : i * 0.6f - 0.3f, 0.26f, -0.02f), pitch: 90);
            shapes.With(Color.Hex(0xC9953A)).Column(default, 8, 0.045f, 0.045f, 0.34f).Column(new Vector3(0, 0.34f, 0), 8, 0.07f, 0.07f, 0.16f);
            shapes.With(Paint.Teal).Column(new Vector3(0, 0.5f, 0), 8, 0.05f, 0.05f, 0.01f);
        }
        return figure;
    }

    public static FigureMaker Hair(this FigureMaker figure, Color color)
    {
        figure.Nape(color).On(Bone.Head).With(color).Box(new Vector3(0, 0.44f, -0.04f), new Vector3(0.5f, 0.2f, 0.46f), 0.06f);
        return figure;
    }

    /// <summary>
    /// Adds hair at the neck, which no hat hides. Without it, the back of the head would look like a face without eyes.
    /// </summary>
    public static FigureMaker Nape(this FigureMaker figure, Color color)
    {
        figure.On(Bone.Head).With(color).Box(new Vector3(0, 0.25f, -0.13f), new Vector3(0.48f, 0.32f, 0.22f), 0.04f);
        return figure;
    }
}
