namespace Kelmora.WorldLogic;

/// <summary>True while all of its conditions are true. False when it has none.</summary>
public sealed class WC_And : WorldCondition
{
    public WorldCondition[] Conditions = [];

    /// <summary>
    /// The number of conditions, from the first on, whose changes it follows. Those behind a false one can't change the
    /// result, so they are followed only once they were needed.
    /// </summary>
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
