namespace Kelmora.Bases;

/// <summary>Marks where a base fuses by itself.</summary>
public class EAutoFuse : MonoEntity;
