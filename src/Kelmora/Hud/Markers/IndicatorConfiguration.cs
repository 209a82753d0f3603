using Kelmora.Engine.Interface;
using Kelmora.Engine.Particles;

namespace Kelmora.Hud;

/// <summary>
/// The marks that a mission puts on a target. Some are there all the time, others only while the mission asks for attention.
/// </summary>
public sealed class IndicatorConfiguration : Asset
{
    /// <summary>The name of the template for the icon over the target; empty for no icon.</summary>
    public string IconTemplate = "Notify";

    public Sprite? Icon;
    public Vector3 IconOffset;

    /// <summary>True for an arrow at the edge of the view.</summary>
    public bool EnableIndicator;

    /// <summary>True for a ribbon on the ground from the hero to the target.</summary>
    public bool EnablePathDisplay;

    /// <summary>True for a finger that points to the target.</summary>
    public bool EnableTapIndicator;

    /// <summary>A ring below each sleeper of a group.</summary>
    public SceneObject? ReticleType;

    public ParticleSystem? SustainedParticles;

    /// <summary>The name of an animation that the target plays.</summary>
    public string? CustomAnimation;
}
