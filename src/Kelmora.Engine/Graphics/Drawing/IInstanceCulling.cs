namespace Kelmora.Engine.Graphics;

/// <summary>
/// Decides for each view, including the sun's for shadows, which instances of a set of batches are drawn.
/// </summary>
public interface IInstanceCulling
{
    /// <param name="planes">
    /// The planes around the view: left, right, bottom, top, near, far, with normals that point inward.
    /// </param>
    void Cull(ReadOnlySpan<Plane> planes, VisibleInstances visible);
}
