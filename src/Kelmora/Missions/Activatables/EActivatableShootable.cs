namespace Kelmora.Missions;

/// <summary>Switched by scripts alone.</summary>
public class EActivatableShootable : ActivatableEntity;
