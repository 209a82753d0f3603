namespace Kelmora;

/// <summary>Can be picked by a tap on its collider.</summary>
public interface IPlayItem;
