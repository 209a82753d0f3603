using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>One draw of a canvas: neighbours in order that share material, texture and mask.</summary>
internal struct CanvasDraw
{
    /// <summary>None is the interface's own.</summary>
    public Material? Material;
    public Texture? Texture;

    /// <summary>What the masks leave, in the canvas's space: left, bottom, right, top.</summary>
    public Vector4 Clip;

    public bool IsBackdrop;

    /// <summary>A mesh of its own, drawn at its object's place; none is the page's.</summary>
    public MeshGraphic? Model;
    public int SubMesh;
    public bool StartsModel;

    /// <summary>What the groups around a model leave of it; all else carries that in its colours.</summary>
    public float Alpha;

    public Vector2 Min;
    public Vector2 Max;

    public readonly bool Overlaps(Vector2 min, Vector2 max) => min.X < Max.X && max.X > Min.X && min.Y < Max.Y && max.Y > Min.Y;
}
