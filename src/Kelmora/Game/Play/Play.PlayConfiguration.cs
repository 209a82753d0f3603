namespace Kelmora;

public sealed partial class Play
{
    /// <summary>
    /// Switches of the game that scripts can set. Each count is the number of scripts that want its switch on.
    /// </summary>
    public struct PlayConfiguration
    {
        public bool DisableAutoAttack;
        public bool DisableZombieSpawns;
        public int DisableBeaconSpawnsRef;
        public int DisableMissionNotifRef;
        public int DisableCratesRef;
        public int QuickCratesRef;
        public int DisableMusicRef;

        public readonly bool DisableBeaconSpawns => DisableBeaconSpawnsRef != 0;
        public readonly bool DisableCrates => DisableCratesRef != 0;
        public readonly bool QuickCrates => QuickCratesRef != 0;
        public readonly bool DisableMusic => DisableMusicRef > 0;
    }
}
