using Kelmora.Content.Places;

namespace Kelmora.Content;

/// <summary>Tells the engine of every scene of the game, by its build index.</summary>
public static class AuthoredWorld
{
    /// <summary>The scene that a start of the game begins with.</summary>
    public const int FirstScene = 0;

    public static void Register() => Scenes.Register("9d2c6a7e41f84b0fa3c5d18e7b60f214", FirstScene, ShoreBase.Build);
}
