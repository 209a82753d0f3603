/*
 * Puts one sample of each shape into a grid, with its name below. Add makes the cell and returns
 * the graphic, already placed and coloured, and Build then sets what is special about that sample.
 * Some need more than properties: the line gets two end points, the texture is made pixel by pixel
 * and the model gets a mesh and a place of its own.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>Every graphic that makes its own mesh, and the variants of the common ones.</summary>
internal static class ShapeSheet
{
    public static void Build(SceneObject page)
    {
        var panel = page.AddPanel("Shapes", Style.Solid).Fill();
        var grid = panel.SceneObject.AddRect<GridLayout>("Grid").Fill(20, 20, 20, 20);
        grid.CellSize = new(232, 200);
        grid.Spacing = new(10);
        grid.Alignment = new(0.5f, 0.5f);
        var cells = grid.SceneObject;

        Add<UICircle>(cells, "Disc", Style.Squad);
        Add<UICircle>(cells, "Disc with sprite", Color.White).sprite = Icons.Explore;
        Add<UIRing>(cells, "Ring", Style.Lamp).RingRadiusOuter = 16;
        var clock = Add<UIRing>(cells, "Part of a ring", Style.Accent);
        (clock.RingRadiusOuter, clock.ArcN) = (24, 0.7f);
        var arc = Add<UIArc>(cells, "Arc", Style.Amber);
        (arc.AngFrom, arc.AngTo) = (-60, 60);
        Add<UIRoundedRectangle>(cells, "Rounded", Style.Plain);
        var corners = Add<UIRoundedRectangle>(cells, "Each corner", Style.Accent);
        corners.CornerRadii = [60, 2, 30, 10];
        corners.BorderWidth = 6;
        var leaning = Add<UIRoundedRectangle>(cells, "Edge alone, leaning", Style.Lamp);
        (leaning.Fill, leaning.BorderWidth, leaning.Skew) = (false, -6, 0.25f);
        Add<UIRoundedRectangle>(cells, "What is cut off", Style.Red).Invert = true;
        Add<UIPolygon>(cells, "Polygon", Style.Squad).Vertices = [new(0, 0), new(0.5f, 0.35f), new(11, 0), new(0.7f, 0.6f), new(0.5f, 1), new(0.3f, 0.6f)];

        var gradient = Add<UIGradient>(cells, "Gradient that bows", Color.White);
        // Colour and opacity have separate keys: the colour passes amber halfway, while the
        // opacity rises from 0.2 to 1 at 0.4 and stays there.
        gradient.Gradient =
            new ColorGradient { ColorKeys = [(Style.RedFace, 0), (Style.Amber, 0.5f), (Style.Lamp, 1)], AlphaKeys = [(0.2f, 0), (1, 0.4f), (1, 1)] };
        (gradient.BottomAngFrom, gradient.BottomAngTo, gradient.BottomSegments, gradient.BottomArcHeight) = (-60, 60, 24, 24);
        Add<UIImageMirror>(cells, "Mirrored corner", Style.Quiet).Sprite = Icons.Explore;
        var skewed = Add<UIImageUV2>(cells, "Leaning picture", Style.Ink);
        (skewed.Sprite, skewed.Skew) = (Icons.Map, new(0.3f, 0));

        var line = Add<UILine>(cells, "Line", Style.Squad);
        // The line is given the transforms of its two end discs, in opposite corners, rather than
        // fixed points.
        line.Initialise(AddEnd(line, Corner.BL), AddEnd(line, Corner.TR));

        var raw = Add<RawImage>(cells, "Texture", Color.White);
        raw.Picture = Chequered();
        var house = Add<UIMeshRenderer>(cells, "Model", Color.White);
        house.Mesh = HouseMesh.Build();
        house.Materials.Add(new Material("Lit"));
        // Replaces the fill set by Add. The rectangle is as wide as the house, 2 units, and the
        // scale of 52 makes that 104, which fits the 160 by 140 left for a graphic.
        house.RectTransform.At(new(0.5f, 0.5f), default, new(2));
        house.RectTransform.LocalScale = new(52);
        // The order of the two turns matters: swapped, the tilt would be about another axis and
        // the house would lean sideways.
        house.RectTransform.LocalRotation = Turn.Euler(-18, 0, 0) * Turn.Euler(0, 32, 0);
        Add<Image>(cells, "Glow", Style.Lamp).Sprite = Content.Look.Shapes.Glow;
    }

    private static T Add<T>(SceneObject cells, string label, Color color) where T : Graphic, new()
    {
        var cell = cells.AddRect(label);
        cell.AddName(label, Style.Small, Style.Quiet, Corner.B);
        // Takes 72 off the width and 60 off the height of a cell of 232 by 200. The larger inset,
        // 46, is at the bottom, where the name stands.
        var graphic = cell.AddRect<T>(label).Fill(36, 46, 36, 14);
        graphic.Color = color;
        return graphic;
    }

    private static RectTransform AddEnd(UILine line, Corner corner)
    {
        // The discs are children of the line, so they move and hide with it.
        var end = line.SceneObject.AddRect<UICircle>("End").At(corner, 0, 0, 24, 24);
        end.Color = Style.Ink;
        return end.RectTransform;
    }

    private static Texture Chequered()
    {
        // Point filtering keeps the edges of the 8 by 8 pixels sharp when they are drawn much
        // larger.
        var texture = new Texture(8, 8, name: "Chequered") { Filter = TextureFilter.Point };
        var pixels = texture.Edit<Color32>();
        // Adding the row number shifts every other row by one. Without it pixels 0 and 8 would
        // both be even and the texture would show stripes; with it pixel 8 counts as 9.
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = (i + i / 8) % 2 == 0 ? Color32.Hex(0x5E9A9C) : Color32.Hex(0xC9B183);
        return texture;
    }
}
