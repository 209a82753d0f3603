namespace Kelmora.WorldLogic;

/// <summary>Holds while all of its conditions do; without any it never does.</summary>
public sealed class WC_And : WorldCondition
{
    public WorldCondition[] Conditions = [];

    /// <summary>How many of them it follows: as many as it ever had to ask, for a later one cannot matter before.</summary>
    private int _bindCount;

    public override Result GetResult(World world)
    {
        var asked = 0;
        var holds = Conditions.Length > 0;
        while (holds && asked < Conditions.Length)
            holds = Conditions[asked++].GetResult(world);
        if (HasListeners)
            Follow(asked);
        return holds;
    }

    protected override void BindListener(bool enable)
    {
        if (enable && World is { } world)
            GetResult(world);
        if (enable)
            return;
        while (_bindCount > 0)
            Conditions[--_bindCount].OnResultChanged -= Notify;
    }

    private void Follow(int count)
    {
        while (_bindCount < count)
            Conditions[_bindCount++].OnResultChanged += Notify;
    }

    private void Notify(WorldCondition condition) => NotifyValueChanged();
}
