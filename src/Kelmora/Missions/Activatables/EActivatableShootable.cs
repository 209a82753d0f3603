namespace Kelmora.Missions;

/// <summary>A thing that only scripts can activate.</summary>
public class EActivatableShootable : ActivatableEntity;
