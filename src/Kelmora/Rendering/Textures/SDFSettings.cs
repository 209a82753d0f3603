using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>What distance fields are made with.</summary>
public sealed class SDFSettings : Asset
{
    public Material? GeneratorMaterial;
}
