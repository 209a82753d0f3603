namespace Kelmora.WorldLogic;

/// <summary>True while at least one of its conditions is true.</summary>
public sealed class WC_Or : WorldCondition, WorldCondition.IListener
{
    private const int All = -1, None = -2;

    public WorldCondition[] Conditions = [];

    private int _listenerRef;

    /// <summary>
    /// The index of the condition whose changes it follows. While a condition is true, only that one can change the
    /// result. While none is, all of them can, and all are followed.
    /// </summary>
    private int _bindItem = None;

    public override Result GetResult(World world)
    {
        var deciding = Conditions.Length - 1;
        while (deciding >= 0 && !Conditions[deciding].GetResult(world))
            deciding--;
        if (_listenerRef > 0)
            Rebind(deciding);
        return deciding >= 0;
    }

    void IListener.NotifyValueChanged(WorldCondition condition) => NotifyValueChanged();

    protected override void BindListener(bool enable)
    {
        _listenerRef += enable ? 1 : -1;
        if (_listenerRef == 0)
            Rebind(None);
        else if (World is { } world)
            GetResult(world);
        else
            Rebind(All);
    }

    private void Rebind(int item)
    {
        var old = _bindItem;
        if (item == old)
            return;
        _bindItem = item;
        for (var i = 0; i < Conditions.Length; i++)
        {
            var isWanted = i == item || item == All;
            if (isWanted != (i == old || old == All))
                Conditions[i].RegisterOnValueChanged(this, isWanted);
        }
    }
}
