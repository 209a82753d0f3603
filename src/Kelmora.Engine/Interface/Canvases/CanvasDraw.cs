using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>One draw call of a canvas, which joins graphics with the same material, texture and mask.</summary>
internal struct CanvasDraw
{
    /// <summary>Null for the interface's own material.</summary>
    public Material? Material;
    public Texture? Texture;

    /// <summary>The area that masks leave visible, in the canvas's space: left, bottom, right, top.</summary>
    public Vector4 Clip;

    public bool IsBackdrop;

    /// <summary>The graphic whose own mesh is drawn; null when the graphics are a part of the page's mesh.</summary>
    public MeshGraphic? Model;
    public int SubMesh;
    public bool StartsModel;

    /// <summary>The alpha that groups give to a model. For other graphics it is part of the vertex colours.</summary>
    public float Alpha;

    public Vector2 Min;
    public Vector2 Max;

    public readonly bool Overlaps(Vector2 min, Vector2 max) => min.X < Max.X && max.X > Min.X && min.Y < Max.Y && max.Y > Min.Y;
}
