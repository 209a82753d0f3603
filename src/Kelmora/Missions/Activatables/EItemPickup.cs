namespace Kelmora.Missions;

/// <summary>A thing to be picked up that is neither money nor for sale.</summary>
public class EItemPickup : MonoEntity;
