namespace Kelmora.Input;

/// <summary>Finds the shapes that a ray meets, for picking things on the screen.</summary>
public interface IPickColliders
{
    /// <summary>The nearest shape on the layers.</summary>
    bool Raycast(Ray ray, int layerMask, out PickHit hit);

    /// <summary>All shapes on the layers up to a distance, in any order, as many as there is room for.</summary>
    int RaycastAll(Ray ray, float maxDistance, int layerMask, Span<PickHit> hits);
}
