/*
 * Fills a given scene object with a drone. Whatever stays still goes into one part, the body,
 * while each fan becomes a part of its own with a SpinOnAxis. A fan is built around its own origin
 * and only then moved to its arm, so it spins about its hub.
 */
using Kelmora.Rendering;

namespace Kelmora.Content.Models;

/// <summary>Drones that are made of kitchenware.</summary>
internal static class Drones
{
    /// <summary>A colander with four paper fans. Its fans turn by themselves.</summary>
    public static void Colander(SceneObject drone)
    {
        var body = new ModelMaker(310) { Variation = 0.05f };
        body.With(Paint.Tin).Column(new(0, -0.3f, 0), 9, 0.36f, 0.62f, 0.4f).With(Palette.Squad).Column(new(0, 0.1f, 0), 9, 0.66f, 0.66f, 0.1f);
        body.With(Palette.Held, glows: true).Ball(new(0, 0.3f, 0), new(0.13f));
        for (var arm = 0; arm < 4; arm++)
        {
            body.At(default, yaw: 45 + arm * 90);
            body.With(Paint.Iron).Box(new(0, 0.1f, 0.85f), new(0.09f, 0.09f, 0.7f));
        }
        drone.Part("Body", body.At(default).With(Paint.DarkWood).Column(new(0, -1.1f, 0), 3, 0.03f, 0.03f, 0.85f));
        for (var arm = 0; arm < 4; arm++)
        {
            var fan = new ModelMaker(311 + arm) { Variation = 0.06f };
            for (var blade = 0; blade < 5; blade++)
            {
                fan.At(default, yaw: blade * 72);
                fan.With(blade % 2 == 0 ? Paint.Canvas : Paint.White).Box(new(0, 0, 0.24f), new(0.28f, 0.04f, 0.44f));
            }
            fan.At(default).With(Paint.Red).Ball(default, new(0.08f));
            // The angle repeats that of the arm in the body, and 1.2 is where the arm ends (0.85 +
            // 0.7 / 2), so the two must change together.
            drone.Part($"Fan{arm}", fan, Turn.Euler(0, 45 + arm * 90, 0).Rotate(new(0, 0.22f, 1.2f)))
                .Add(new SpinOnAxis { Axis = SpinOnAxis.Axes.Y, Speed = 900 });
        }
    }
}
