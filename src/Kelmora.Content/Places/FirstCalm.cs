using Kelmora.Bases;
using Kelmora.Zombies;

namespace Kelmora.Content.Places;

/// <summary>
/// Keeps the horde away from the first base until its first wave is held and the player has looked around outside, so
/// that he has time to read while he unpacks his first crates. It also ends when he holds a second wave first.
/// </summary>
internal sealed class FirstCalm : SystemBase
{
    public BaseSegment? First;

    private bool _isCalm;

    public override void Initialise(World world) => Look();

    protected override void OnUpdate(in WorldTime time) => Look();

    private void Look()
    {
        if (First is { Level: var level })
            SetCalm(level <= 0 || level == 1 && World?.MissionSystemV2 is { FirstExploreMission: { } walk } missions && !missions.GetIsMissionComplete(walk));
    }

    private void SetCalm(bool calm)
    {
        if (calm == _isCalm || World is not { Play: { } play } world)
            return;
        _isCalm = calm;
        play.Configuration.DisableZombieSpawns = calm;
        First?.BaseDirector?.RegisterDisable(calm);
        if (world.ZombieDirectorSystem is { } night)
            night.NightMode = calm ? ZDirectorSystem.Modes.None : ZDirectorSystem.Modes.Spawn;
    }
}
