using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>Fills the material values that all effects share.</summary>
public interface IEffectsPropertySetter
{
    void SetMaterialProperties(PropertySet properties);
}
