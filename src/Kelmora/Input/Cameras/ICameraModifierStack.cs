/*
 * Registers view modifiers, which CameraManager orders by priority and CameraModifierStack by
 * insertion.
 */
namespace Kelmora.Input;

public interface ICameraModifierStack
{
    void AddModifier(ICameraModifier modifier);
    void RemoveModifier(ICameraModifier modifier);
}
