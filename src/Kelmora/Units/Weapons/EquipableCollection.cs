namespace Kelmora.Units;

/// <summary>Everything that can be worn or carried.</summary>
public sealed class EquipableCollection : Component
{
    public EquipableItem[] Equipables = [];
}
