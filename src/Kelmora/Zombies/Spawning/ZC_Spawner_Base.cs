using Kelmora.Bases;

namespace Kelmora.Zombies;

/// <summary>Guards a base that sleeps: the higher its level, the more of them.</summary>
public class ZC_Spawner_Base : ZC_Spawner
{
    public BaseSegment? Segment;
    public int CapacityPerLevel = 5;

    private int _baseCapacity;

    public static int GetLevel(BaseSegment.Modes mode, int level) => mode switch
    {
        < BaseSegment.Modes.Triggered => -1,
        BaseSegment.Modes.Activated => level,
        _ => level - 1,
    };

    protected override void OnCreate()
    {
        base.OnCreate();
        _baseCapacity = Capacity;
    }
}
