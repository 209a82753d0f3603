/*
 * Swaps the materials of an object for a hologram material, and feeds it a height range and a
 * progress value. SetMaterialOverride(true) must have created the replacement before SetProgress
 * has an effect, and Dispose takes the override away again. Keep the struct in one field, since
 * copies share the same replacement object.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Bases;

/// <summary>The hologram of an unfinished building, which fills from the floor up as the building is built.</summary>
public struct ConstructionVisuals : IDisposable
{
    private static readonly PropertyId Progress = "_Progress";
    private static readonly PropertyId RangeY = "_RangeY";

    public SceneObject? Instance;
    public Material? HologramMaterial;

    /// <summary>
    /// A default value skips this initialiser and holds null here, but SetProgress then returns
    /// early because _replacement is null too.
    /// </summary>
    private readonly PropertySet _properties = new();
    private MaterialReplacement? _replacement;

    public ConstructionVisuals(SceneObject? instance, Material? material)
    {
        Instance = instance;
        HologramMaterial = material;
        if (Instance is not null)
            SetMaterialOverride(true);
    }

    public readonly bool IsValid => Instance is not null;

    public void SetMaterialOverride(bool enable)
    {
        if (!enable)
        {
            _replacement?.SetProperties(null);
            _replacement?.SetOverrideMateral(null);
            _replacement = null;
            return;
        }
        if (_replacement is not null || HologramMaterial is null || !Instance.IsAlive())
            return;
        _replacement = new MaterialReplacement();
        _replacement.Initialise(Instance);
        _replacement.SetOverrideMateral(HologramMaterial);
        var bounds = _replacement.CalculateAABB();
        // The range is only stored here. It reaches the object with the next SetProgress, which
        // hands over the whole set.
        _properties.SetVector(RangeY, new Vector4(bounds.Min.Y, bounds.Max.Y, 0, 0));
    }

    public readonly void SetProgress(float progress)
    {
        if (_replacement is null)
            return;
        _properties.SetFloat(Progress, progress);
        _replacement.SetProperties(_properties);
    }

    public void Dispose()
    {
        if (IsValid)
            SetMaterialOverride(false);
    }
}
