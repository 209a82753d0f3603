/*
 * Builds a stall and its tins from painted boxes, columns and balls. Each method feeds one
 * ModelMaker and ends with Build. A paint set by With holds until the next With, so the order of
 * calls matters.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>Models of things that people built for fun.</summary>
public static class Amusements
{
    /// <summary>A counter to lean on, a bench for the tins, and a striped wall behind them.</summary>
    public static Mesh Stand(int tins, float gap, float distance)
    {
        // One gap for each tin and 1 to spare: 5 tins at 0.8 give 5.
        var width = tins * gap + 1;
        var maker = new ModelMaker(41);
        maker.With(Paint.Wood).Box(new(0, 0.5f, 1.1f), new(3.6f, 1, 0.5f));
        maker.With(Paint.Planks).Box(new(0, 1.05f, 1.1f), new(3.9f, 0.12f, 0.7f));
        maker.With(Palette.Squad).Box(new(0, 0.8f, 0.83f), new(3.6f, 0.22f, 0.04f));
        maker.With(Paint.Wood).Box(new(0, 0.25f, distance - 0.7f), new(width, 0.9f, 0.2f));
        for (var side = -1; side <= 1; side += 2)
            maker.Column(new(side * width / 2, 0, distance + 1), 6, 0.14f, 0.12f, 3.4f);
        var stripes = tins * 2 + 1;
        // The stripes fill the width, centred on x = 0: 3 tins give 7, from 3 steps left to 3
        // steps right. The odd count makes both ends red.
        for (var i = 0; i < stripes; i++)
            maker.With(i % 2 == 0 ? Paint.Red : Paint.Cream)
                .Box(new((i - (stripes - 1) / 2f) * width / stripes, 2.0f, distance + 1), new(width / stripes, 2.4f, 0.12f));
        for (var side = -1; side <= 1; side += 2)
            maker.With(Palette.Held, glows: true).Ball(new(side * width / 2, 3.6f, distance + 1), new(0.2f));
        return maker.Build("Tin Alley");
    }

    /// <summary>A tin with a sleepy face and a nightcap.</summary>
    public static Mesh Tin(int kind, float height)
    {
        Color[] paints = [Paint.Red, Paint.Teal, Paint.Gold, Paint.Cream, Palette.Squad];
        var maker = new ModelMaker(42 + kind);
        maker.With(Paint.Tin).Column(default, 8, 0.4f, 0.4f, height * 0.62f);
        // The band is wider than the tin, or it would be hidden inside it.
        maker.With(paints[kind % paints.Length]).Column(new(0, height * 0.1f, 0), 8, 0.42f, 0.42f, height * 0.28f);
        for (var side = -1; side <= 1; side += 2)
            maker.With(Paint.Navy).Box(new(side * 0.14f, height * 0.5f, -0.39f), new(0.14f, 0.04f, 0.04f));
        // Two paints further on among five, so cap and band differ: kind 4 has a Squad band and a
        // teal cap.
        maker.With(paints[(kind + 2) % paints.Length]).Column(new(0, height * 0.62f, 0), 8, 0.36f, 0.08f, height * 0.3f);
        maker.With(Paint.White).Ball(new(0, height * 0.95f, 0), new(0.11f));
        return maker.Build("Tin");
    }
}
