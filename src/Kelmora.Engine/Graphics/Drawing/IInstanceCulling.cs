namespace Kelmora.Engine.Graphics;

/// <summary>Decides for each view, the sun's included, which instances of a set of batches it shows.</summary>
public interface IInstanceCulling
{
    /// <param name="planes">Left, right, bottom, top, near, far, with normals that point inward.</param>
    void Cull(ReadOnlySpan<Plane> planes, VisibleInstances visible);
}
