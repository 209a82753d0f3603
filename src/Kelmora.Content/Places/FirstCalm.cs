using Kelmora.Bases;
using Kelmora.Zombies;

namespace Kelmora.Content.Places;

/// <summary>Nobody comes for the first base until its first wave is held: who unpacks his first crates has time to read.</summary>
internal sealed class FirstCalm : SystemBase, BaseSegment.IOnLevel
{
    public BaseSegment? First;

    private bool isCalm;

    public override void Initialise(World world) => First?.RegisterOnLevel(this, true);

    public void NotifySegmentLevel(BaseSegment segment, int olevel, int nlevel) => SetCalm(nlevel == 0);

    protected override void OnDispose() => First?.RegisterOnLevel(this, false);

    private void SetCalm(bool calm)
    {
        if (calm == isCalm || World is not { Play: { } play } world)
            return;
        isCalm = calm;
        play.Configuration.DisableZombieSpawns = calm;
        First?.BaseDirector?.RegisterDisable(calm);
        if (world.ZombieDirectorSystem is { } night)
            night.NightMode = calm ? ZDirectorSystem.Modes.None : ZDirectorSystem.Modes.Spawn;
    }
}
