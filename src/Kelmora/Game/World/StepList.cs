namespace Kelmora;

/// <summary>
/// What is stepped, in the order of registration. Members may join, leave or be destroyed during a step:
/// nobody is passed over, and who joins is stepped in the same pass.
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
