namespace Kelmora.Bases;

/// <summary>Marks the place where a base fuses turrets by itself.</summary>
public class EAutoFuse : MonoEntity;
