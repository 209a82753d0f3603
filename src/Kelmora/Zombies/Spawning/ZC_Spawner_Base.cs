using Kelmora.Bases;

namespace Kelmora.Zombies;

/// <summary>Creates crowds around a base: the higher its level, the larger.</summary>
public class ZC_Spawner_Base : ZC_Spawner, BaseSegment.IOnMode, BaseSegment.IOnLevel
{
    public BaseSegment? Segment;
    public int CapacityPerLevel = 5;

    private int _baseCapacity;

    /// <summary>The level of a base that counts for the horde: -1 while it is untouched, and one more when it is lit.</summary>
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

    protected override void OnEnable()
    {
        base.OnEnable();
        Segment?.RegisterOnMode(this, true);
        Segment?.RegisterOnLevel(this, true);
        UpdateCapacity();
    }

    protected override void OnDisable()
    {
        Segment?.RegisterOnLevel(this, false);
        Segment?.RegisterOnMode(this, false);
        base.OnDisable();
    }

    void BaseSegment.IOnMode.NotifySegmentMode(BaseSegment segment, BaseSegment.Modes omode, BaseSegment.Modes nmode) => UpdateCapacity();

    void BaseSegment.IOnLevel.NotifySegmentLevel(BaseSegment segment, int olevel, int nlevel) => UpdateCapacity();

    private void UpdateCapacity()
    {
        if (Segment is null)
            return;
        var level = GetLevel(Segment.Mode, Segment.Level);
        Capacity = level < 0 ? 0 : _baseCapacity + level * CapacityPerLevel;
        UpdateSpawnerConfig();
    }
}
