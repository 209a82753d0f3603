using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>Who does not mind that the people are gone.</summary>
public static class Animals
{
    /// <summary>A bird that soars, wings spread.</summary>
    public static Mesh Bird(Color feathers)
    {
        var maker = new ModelMaker(44) { Variation = 0.04f };
        maker.With(feathers).Ball(default, new Vector3(0.14f, 0.13f, 0.42f));
        for (var side = -1; side <= 1; side += 2)
        {
            maker.At(new Vector3(side * 0.42f, 0.06f, 0.05f), yaw: side * 8, roll: side * 12);
            maker.With(feathers).Box(default, new Vector3(0.7f, 0.04f, 0.3f));
            maker.At(new Vector3(side * 1, 0.06f, -0.08f), yaw: side * 24, roll: side * -10);
            maker.With(feathers * 0.6f).Box(default, new Vector3(0.6f, 0.04f, 0.2f));
        }
        return maker.Build("Bird");
    }
}
