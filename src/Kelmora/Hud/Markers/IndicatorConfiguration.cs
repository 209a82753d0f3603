using Kelmora.Engine.Interface;
using Kelmora.Engine.Particles;

namespace Kelmora.Hud;

/// <summary>How a mission points to something: which marks there are, quiet ones and those that ask for attention.</summary>
public sealed class IndicatorConfiguration : Asset
{
    /// <summary>Of an icon over the target; empty for none.</summary>
    public string IconTemplate = "Notify";

    public Sprite? Icon;
    public Vector3 IconOffset;

    /// <summary>An arrow at the edge of the view.</summary>
    public bool EnableIndicator;

    /// <summary>A ribbon from the hero to the target.</summary>
    public bool EnablePathDisplay;

    /// <summary>The finger.</summary>
    public bool EnableTapIndicator;

    /// <summary>Lies under each of a group of sleepers.</summary>
    public SceneObject? ReticleType;

    public ParticleSystem? SustainedParticles;

    /// <summary>Played by the target.</summary>
    public string? CustomAnimation;
}
