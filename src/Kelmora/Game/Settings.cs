using Kelmora.Foundation;

namespace Kelmora;

/// <summary>What the player has chosen.</summary>
public class Settings : Singleton<Settings>;
