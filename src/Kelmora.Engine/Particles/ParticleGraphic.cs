using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;

namespace Kelmora.Engine.Particles;

/// <summary>Shows the particle system beside it within the interface. Particles then lie in the page and move with it.</summary>
[FrameOrder(EngineOrders.ParticlesOnPages)]
public sealed class ParticleGraphic : MeshGraphic
{
    private static Material? _plain;

    private ParticleSystem? _system;

    protected override void OnAfterFrame()
    {
        if (!_system.IsAlive() && (_system = Get<ParticleSystem>()) is null)
            return;
        (_system.IsLocal, _system.IsHidden, _system.Facing) = (true, true, ParticleFacing.Plane);
        if (Materials.Count == 0)
            Materials.Add(_system.Material ?? (_plain ??= new Material("Particle")));
        // Also a mesh that only changed must be drawn anew.
        if (_system.IsPlaying || Model is not null)
            Model = _system.Count > 0 ? _system.Mesh : null;
    }
}
