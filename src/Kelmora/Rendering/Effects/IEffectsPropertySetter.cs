using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>Sets the material values that all effects share.</summary>
public interface IEffectsPropertySetter
{
    void SetMaterialProperties(PropertySet properties);
}
