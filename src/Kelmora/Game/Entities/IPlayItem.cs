namespace Kelmora;

/// <summary>An object that the player can pick by clicking its collider.</summary>
public interface IPlayItem;
