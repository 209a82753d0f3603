namespace Kelmora;

/// <summary>
/// Objects that are updated in every step, in the order of registration. They can be added, removed and destroyed
/// during a step. An object that is added is updated in the same step.
/// </summary>
internal sealed class StepList
{
    private readonly List<ISystemUpdatable> _items = [];
    private int _running = -1;

    public void AddRemove(ISystemUpdatable item, bool enable)
    {
        if (enable)
        {
            _items.Add(item);
            return;
        }
        var index = _items.LastIndexOf(item);
        if (index >= 0)
            RemoveAt(index);
    }

    public void Step(in WorldTime time)
    {
        var outer = _running;
        for (_running = 0; _running < _items.Count; _running++)
        {
            var item = _items[_running];
            if (!item.IsAlive())
            {
                RemoveAt(_running);
                continue;
            }
            try { item.Step(time); }
            catch (Exception error) { Log.Exception(error); }
        }
        _running = outer;
    }

    private void RemoveAt(int index)
    {
        _items.RemoveAt(index);
        if (index <= _running)
            _running--;
    }
}
