using Kelmora.Engine.Graphics;

namespace Kelmora.Bases;

/// <summary>The hologram of a building that is not there yet, filling up as it is built.</summary>
[StandIn]
public struct ConstructionVisuals(SceneObject? instance, Material? material) : IDisposable
{
    public SceneObject? Instance = instance;
    public Material? HologramMaterial = material;

    public readonly bool IsValid => Instance is not null;

    public readonly void SetProgress(float progress) { }
    public readonly void Dispose() { }
}
