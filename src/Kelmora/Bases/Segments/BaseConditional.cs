using Kelmora.Foundation;

namespace Kelmora.Bases;

/// <summary>
/// Changes something with the mode and the level of a base. Of several conditions that hold, the last one counts.
/// </summary>
/// The settings that belong to a condition.
public abstract class BaseConditional<T> : Component, BaseSegment.IOnLevel
{
    public BaseSegmentStage? BaseStage;
    public BaseSegment? BaseSegment;
    public ConditionData[] Conditions = [new() { RequiredFlags = Bases.BaseSegment.ModesFlags.Activated }];

    protected TimedEvent<int> State;

    /// <summary>A condition on the mode and the level of the base. No flags accept any mode, and level 0 any level.</summary>
    public struct ConditionData
    {
        public BaseSegment.ModesFlags RequiredFlags;
        public int RequiredLevel;
        public T Data;
    }

    public World? World => BaseSegment?.World;

    public void Segment_StateChanged(BaseSegment segment, BaseSegment.Modes old, BaseSegment.Modes mode) => SetState(GetState(mode, segment.Level));

    public virtual void NotifySegmentLevel(BaseSegment segment, int olevel, int nlevel) => SetState(GetState(segment.Mode, nlevel));

    /// <summary>The index of the condition that counts; -1 for none.</summary>
    public int GetState(BaseSegment.Modes mode, int level)
    {
        for (var i = Conditions.Length - 1; i >= 0; i--)
            if ((Conditions[i].RequiredFlags == 0 || Bases.BaseSegment.GetHasFlag(mode, Conditions[i].RequiredFlags))
                && (Conditions[i].RequiredLevel <= 0 || Conditions[i].RequiredLevel <= level))
                return i;
        return -1;
    }

    public virtual void SetState(int index)
    {
        if (State.Value != index)
            State.Set(index);
    }

    protected override void OnEnable() => RegisterSelf(true);
    protected override void OnDisable() => RegisterSelf(false);

    private void RegisterSelf(bool enable)
    {
        if (BaseSegment is null)
            return;
        if (Array.Exists(Conditions, static condition => condition.RequiredFlags != 0))
            BaseSegment.RegisterOnModeChanged(Segment_StateChanged, enable);
        if (Array.Exists(Conditions, static condition => condition.RequiredLevel > 0))
            BaseSegment.RegisterOnLevel(this, enable);
    }
}
