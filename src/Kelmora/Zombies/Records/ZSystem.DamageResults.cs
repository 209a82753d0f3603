namespace Kelmora.Zombies;

public sealed partial class ZSystem
{
    /// <summary>What a hit did.</summary>
    public enum DamageResults
    {
        /// <summary>Nothing: the zombie is gone or dead.</summary>
        None = 0,
        Damage = 1,
        Death = 2,
    }
}
