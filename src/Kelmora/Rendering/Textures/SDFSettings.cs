using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>The settings for making distance fields.</summary>
public sealed class SDFSettings : Asset
{
    public Material? GeneratorMaterial;
}
