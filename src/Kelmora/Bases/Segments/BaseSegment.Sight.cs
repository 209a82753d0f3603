using Kelmora.Mathematics;

namespace Kelmora.Bases;

// What a base does in each frame: it opens the fog around it, and lures the horde to its light.
public sealed partial class BaseSegment
{
    /// <summary>The ids of bases as viewers begin here.</summary>
    public const int LOSBaseId = 4000;

    private const float TriggeredRange = 10;
    private const float SightAltitude = 20;
    private const float SightHeight = 2;
    private const float LureRange = 50;
    private const float WakingLure = 64;
    private const float BurningLure = 16;

    private SightRange _sight;
    private Updatables.Reference _update;

    void IUpdatable.OnUpdate()
    {
        if (World is null)
        {
            Log.Error("BaseSegment must be registered to the World!", this);
            _update.Dispose();
            return;
        }
        var isBusy = Configuration.LOSRange > 0 && UpdateSight(World);
        if (Mode == Modes.Activated && Configuration.EnableLure)
        {
            Lure(BurningLure * Clock.FrameTime);
            isBusy = true;
        }
        if (!isBusy)
            _update.Dispose();
    }

    /// <summary>Moves the range of sight towards its goal; true until it is reached.</summary>
    private bool UpdateSight(World world)
    {
        var range = Mode switch
        {
            Modes.Activated => Configuration.LOSRange,
            Modes.Triggered => TriggeredRange,
            _ => 0,
        };
        return _sight.Ease(world.LOSSystem, LOSBaseId + SegmentId, SightRange.MakeAgent(Position, range, SightAltitude, SightHeight),
            RandomSequence.AtMoment(Clock.Time + 1));
    }

    private void Lure(float toCentre) => World?.ZombieMapSystem?.AppendInfluenceEventLure(Position, default, toCentre, LureRange);
}
