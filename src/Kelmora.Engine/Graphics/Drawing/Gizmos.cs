namespace Kelmora.Engine.Graphics;

/// <summary>
/// Draws lines for developers, for one frame, to show zones, paths and other things that the player doesn't see.
/// </summary>
public static class Gizmos
{
    private static readonly PropertyId ColorId = "_Color";
    private static readonly PropertySet Properties = new();
    private static Mesh? _line;
    private static Material? _material;

    public static Color Color { get; set; } = Color.White;

    /// <summary>The matrix from the space in which lines are given to the world.</summary>
    public static Matrix Matrix { get; set; } = Matrix.Identity;

    public static void Line(Vector3 from, Vector3 to)
    {
        if (_line is null || !_line.IsAlive())
        {
            _line = new Mesh("Line");
            _line.SetPositions([Vector3.Zero, Vector3.UnitZ]);
            _line.SetIndices(0, [0, 1], PrimitiveKind.Lines);
        }

        from = Matrix.Point(from);
        to = Matrix.Point(to);
        Properties.SetColor(ColorId, Color);
        Draw.Mesh(_line, 0, _material ??= new Material("Unlit"),
            Matrix.Placed(from, Turn.Look(to - from), new Vector3(1, 1, Vector3.Distance(from, to))), Properties, shadows: Shadows.None);
    }
}
