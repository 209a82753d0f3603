/*
 * Hangs trimmings on a figure's joints and returns the figure for chaining; stripes and buttons
 * are sized for the usual chest, 0.56 by 0.36, and don't follow a broader one.
 */
namespace Kelmora.Content.Models;

/// <summary>Additions that turn a plain coat into another one.</summary>
public static class Coats
{
    public static FigureMaker Stripes(this FigureMaker figure, Color color)
    {
        var shapes = figure.On(Bone.Chest).With(color);
        for (var i = 0; i < 3; i++)
            shapes.Box(new Vector3(0, 0.12f + i * 0.18f, 0), new Vector3(0.6f + i * 0.02f, 0.07f, 0.39f + i * 0.015f));
        return figure;
    }

    public static FigureMaker Buttons(this FigureMaker figure)
    {
        var shapes = figure.On(Bone.Chest).With(Paint.Gold);
        // Centred at 0.2 and 0.05 deep, a button stands out 0.045 from a chest whose front is at
        // 0.18.
        for (var i = 0; i < 3; i++)
            shapes.Box(new Vector3(0, 0.1f + i * 0.17f, 0.2f), new Vector3(0.07f, 0.07f, 0.05f));
        return figure;
    }

    /// <summary>Adds skirts that reach over the knees.</summary>
    public static FigureMaker Skirts(this FigureMaker figure, Color color)
    {
        // On the hips the skirts follow the body, and the legs swing beneath without bending them.
        figure.On(Bone.Hips).With(color).Column(new Vector3(0, -0.34f, 0), 6, 0.4f, 0.32f, 0.4f);
        return figure;
    }
}
