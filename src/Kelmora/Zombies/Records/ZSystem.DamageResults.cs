namespace Kelmora.Zombies;

public sealed partial class ZSystem
{
    /// <summary>What a hit did.</summary>
    public enum DamageResults
    {
        /// <summary>The zombie is gone or dead, so nothing was done.</summary>
        None = 0,
        Damage = 1,
        Death = 2,
    }
}
