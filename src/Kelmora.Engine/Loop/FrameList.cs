namespace Kelmora.Engine;

/// <summary>
/// The components on which a frame callback is called, sorted by order number and then by creation. A component that
/// leaves during a pass is skipped. One that joins is called from the next pass on, or already in this pass if it was
/// only switched off and on again.
/// </summary>
internal sealed class FrameList(bool isAfterFrame)
{
    private const int NotListed = -1;
    private const int Joining = -2;

    private static readonly Comparison<Component> ByOrder = static (a, b) =>
        a.Type.Order != b.Type.Order ? a.Type.Order.CompareTo(b.Type.Order) : a.CreationNumber.CompareTo(b.CreationNumber);

    private readonly List<Component> _joining = [];
    private readonly List<Component> _leaving = [];

    /// <summary>The components to call, with null in place of those that have left since the last pass began.</summary>
    private Component?[] _entries = [];
    private Component?[] _spare = [];
    private int _count;

    public void Join(Component component)
    {
        ref var slot = ref SlotOf(component);
        if (slot >= 0)
        {
            _entries[slot] = component;
        }
        else if (slot == NotListed)
        {
            slot = Joining;
            _joining.Add(component);
        }
    }

    public void Leave(Component component)
    {
        var slot = SlotOf(component);
        if (slot < 0)
            return;
        _entries[slot] = null;
        _leaving.Add(component);
    }

    public void Call()
    {
        if (_joining.Count > 0 || _leaving.Count > 0)
            Rebuild();
        for (var i = 0; i < _count; i++)
        {
            try
            {
                CallFrom(ref i);
            }
            catch (Exception error)
            {
                Log.Exception(error, _entries[i]);
            }
        }
    }

    /// <summary>
    /// Calls the components from index i on. After an exception, i is the index of the component that threw it.
    /// </summary>
    private void CallFrom(ref int i)
    {
        var entries = _entries.AsSpan(0, _count);
        // Each loop counts in a local variable and only writes the caller's, which lies in memory: reading that in each
        // round would take as long as a call.
        if (isAfterFrame)
        {
            for (var at = i; at < entries.Length; at++)
            {
                i = at;
                if (entries[at] is { HadFirstFrame: true } component)
                    component.CallAfterFrame();
            }
        }
        else
        {
            for (var at = i; at < entries.Length; at++)
            {
                i = at;
                entries[at]?.CallFrame();
            }
        }
    }

    private ref int SlotOf(Component component) => ref isAfterFrame ? ref component.AfterFrameSlot : ref component.FrameSlot;

    private void Rebuild()
    {
        foreach (var component in _leaving)
            if (SlotOf(component) >= 0 && _entries[SlotOf(component)] is null)
                SlotOf(component) = NotListed;
        _leaving.Clear();
        _joining.Sort(ByOrder);
        var needed = _count + _joining.Count;
        if (_spare.Length < needed)
            _spare = new Component?[Math.Max(needed, _spare.Length * 2)];
        int written = 0, joined = 0;
        for (var i = 0; i < _count; i++)
        {
            if (_entries[i] is not { } component)
                continue;
            while (joined < _joining.Count && ByOrder(_joining[joined], component) < 0)
                Write(_joining[joined++]);
            Write(component);
        }
        while (joined < _joining.Count)
            Write(_joining[joined++]);
        Array.Clear(_entries, 0, _count);
        (_entries, _spare) = (_spare, _entries);
        _count = written;
        _joining.Clear();

        void Write(Component component)
        {
            if (!component.IsRunning)
            {
                SlotOf(component) = NotListed;
                return;
            }
            SlotOf(component) = written;
            _spare[written++] = component;
        }
    }
}
