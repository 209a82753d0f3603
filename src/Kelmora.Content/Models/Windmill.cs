namespace Kelmora.Content.Models;

/// <summary>
/// A cream tower with a red cap, which looks along +z. Its four long sails are a separate part, and one of them is
/// patched.
/// </summary>
internal static class Windmill
{
    public static readonly Vector3 Axle = new(0, 5.3f, 1.75f);

    private static readonly Vector3 Window = new(0, 3.1f, 1.42f);

    public static ModelMaker Tower()
    {
        var tower = new ModelMaker(460) { Variation = 0.05f };
        tower.With(Paint.Cream).Column(default, 8, 2, 1.35f, 4.9f);
        tower.With(Paint.Wood).Box(new(0, 0.9f, 1.75f), new(1, 1.8f, 0.3f));
        tower.With(Paint.Red).Column(new(0, 4.85f, 0), 8, 1.65f, 1.2f, 0.7f).Column(new(0, 5.5f, 0), 8, 1.2f, 0.05f, 1.1f);
        tower.With(Paint.DarkWood).Box(new(0, Axle.Y, 1.3f), new(0.3f, 0.3f, 1.1f));
        return tower.With(Paint.Rubber).Box(Window, new(0.6f, 0.7f, 0.2f));
    }

    /// <summary>A window with light behind it.</summary>
    public static ModelMaker LitWindow() => new ModelMaker(461).Lamp(Window, new(0.64f, 0.74f, 0.26f));

    public static ModelMaker Sails()
    {
        var sails = new ModelMaker(462) { Variation = 0.06f };
        for (var i = 0; i < 4; i++)
        {
            sails.At(default, roll: i * 90);
            sails.With(Paint.DarkWood).Box(new(0, 2, 0), new(0.16f, 4, 0.16f));
            sails.With(i == 1 ? Paint.Teal : Paint.Canvas).Box(new(0.46f, 2.4f, 0.02f), new(0.8f, 2.9f, 0.06f));
        }
        return sails.At(default).With(Paint.Iron).Ball(default, new(0.3f));
    }
}
