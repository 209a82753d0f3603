using Kelmora.Engine.Devices;

namespace Kelmora.Hud;

/// <summary>The letter keys that steer the hero.</summary>
internal static class WalkKeys
{
    /// <summary>The direction of the held keys, right and up, each from -1 to 1.</summary>
    public static Vector2 Push => new(Held(Key.D) - Held(Key.A), Held(Key.W) - Held(Key.S));

    private static int Held(Key key) => InputState.IsHeld(key) ? 1 : 0;
}
