using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>Gives the renderers under an object another material for a time, for holograms and reveals.</summary>
public class MaterialReplacement
{
    private const float FlatHeight = 0.01f;

    private Instance[] _instances = [];

    /// <summary>Records the live renderers under an object with their present materials.</summary>
    public void Initialise(SceneObject root)
    {
        using var renderers = new StaticList<Renderer>();
        root.GetBelow(renderers.Items);
        _instances = new Instance[renderers.Count];
        for (var i = 0; i < _instances.Length; i++)
            _instances[i] = new Instance(renderers[i], renderers[i].Materials.ToArray());
    }

    /// <summary>
    /// Gives a share of the renderers, 0 to 1, the material, and the others their own. Null restores all.
    /// </summary>
    public void SetOverrideMateral(Material? material, float percentage = 1)
    {
        for (var j = 0; j < _instances.Length; j++)
        {
            if (!_instances[j].Renderer.IsAlive())
                continue;
            var isOverridden = material.IsAlive() && j <= _instances.Length * percentage;
            var own = _instances[j].OriginalMaterials;
            _instances[j].Renderer.Materials = isOverridden ? Array.ConvertAll(own, _ => material) : own;
        }
    }

    public void SetProperties(PropertySet? properties)
    {
        foreach (var instance in _instances)
        {
            if (instance.Renderer.IsAlive())
                instance.Renderer.SetProperties(properties);
        }
    }

    /// <summary>The box in the world around all recorded renderers.</summary>
    public Bounds CalculateAABB()
    {
        Vector3 min = new(float.MaxValue), max = new(-float.MaxValue);
        foreach (var instance in _instances)
        {
            if (!instance.Renderer.IsAlive())
                continue;
            var bounds = instance.Renderer.Bounds;
            if (bounds.Extents.Y < FlatHeight && instance.Renderer is MeshRenderer { Mesh: { } mesh })
                bounds = GetTurnedBounds(mesh.Bounds, instance.Renderer.Transform);
            min = Vector3.Min(min, bounds.Min);
            max = Vector3.Max(max, bounds.Max);
        }

        return Bounds.FromMinMax(min, max);
    }

    private static Bounds GetTurnedBounds(Bounds local, Transform transform)
    {
        Vector3 e = local.Extents, extents = default;
        foreach (var corner in (ReadOnlySpan<Vector3>)[e, new(e.X, e.Y, -e.Z), new(e.X, -e.Y, e.Z), new(e.X, -e.Y, -e.Z)])
            extents = Vector3.Max(extents, Vector3.Abs(transform.VectorToWorld(corner)));
        return new Bounds(transform.PointToWorld(local.Center), extents);
    }

    private readonly record struct Instance(Renderer Renderer, Material?[] OriginalMaterials);
}
