using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>Models of animals.</summary>
public static class Animals
{
    /// <summary>A bird that soars, wings spread.</summary>
    public static Mesh Bird(Color feathers)
    {
        var maker = new ModelMaker(44) { Variation = 0.04f };
        maker.With(feathers).Ball(default, new Vector3(0.13f, 0.11f, 0.40f));
        maker.With(feathers * 0.8f);
        Sheet(new(0, 0.02f, -0.3f), new(-0.16f, 0.02f, -0.62f), new(0.16f, 0.02f, -0.62f));
        for (var side = -1; side <= 1; side += 2)
        {
            // An arm that rises and a hand that sinks, drawn back to a point.
            Vector3 front = new(side * 0.08f, 0.05f, 0.2f), back = new(side * 0.08f, 0.05f, -0.14f);
            Vector3 wrist = new(side * 0.62f, 0.2f, 0.26f), elbow = new(side * 0.6f, 0.18f, -0.06f);
            maker.With(feathers);
            Sheet(front, wrist, elbow);
            Sheet(front, elbow, back);
            maker.With(feathers * 0.6f);
            Sheet(wrist, new(side * 1.3f, 0.06f, -0.12f), elbow);
        }
        return maker.Build("Bird");

        void Sheet(Vector3 a, Vector3 b, Vector3 c) => maker.Triangle(a, b, c).Triangle(a, c, b);
    }
}
