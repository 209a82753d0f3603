namespace Kelmora.Engine;

/// <summary>
/// The components that one frame callback reaches, by order number and then by creation. Who leaves during a
/// pass is passed over; who joins is called from the next pass on, or in this one if only switched off and on.
/// </summary>
internal sealed class FrameList(bool isAfterFrame)
{
    private const int NotListed = -1;
    private const int Joining = -2;

    private struct Entry
    {
        public Component Component;
        public bool IsOn;
    }

    private static readonly Comparison<Component> ByOrder = static (a, b) =>
        a.Type.Order != b.Type.Order ? a.Type.Order.CompareTo(b.Type.Order) : a.CreationNumber.CompareTo(b.CreationNumber);

    private readonly List<Component> _joining = [];
    private Entry[] _entries = [];
    private Entry[] _spare = [];
    private int _count;
    private bool _hasGaps;

    public void Join(Component component)
    {
        ref var slot = ref SlotOf(component);
        if (slot >= 0)
        {
            _entries[slot].IsOn = true;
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
        _entries[slot].IsOn = false;
        _hasGaps = true;
    }

    public void Call()
    {
        if (_joining.Count > 0 || _hasGaps)
            Rebuild();
        var i = 0;
        while (i < _count)
        {
            try
            {
                if (isAfterFrame)
                {
                    for (; i < _count; i++)
                        if (_entries[i].IsOn && _entries[i].Component.HadFirstFrame)
                            _entries[i].Component.CallAfterFrame();
                }
                else
                {
                    for (; i < _count; i++)
                        if (_entries[i].IsOn)
                            _entries[i].Component.CallFrame();
                }
            }
            catch (Exception error)
            {
                Log.Exception(error, _entries[i].Component);
                i++;
            }
        }
    }

    private ref int SlotOf(Component component) => ref isAfterFrame ? ref component.AfterFrameSlot : ref component.FrameSlot;

    private void Rebuild()
    {
        _joining.Sort(ByOrder);
        var needed = _count + _joining.Count;
        if (_spare.Length < needed)
            _spare = new Entry[Math.Max(needed, _spare.Length * 2)];
        int written = 0, joined = 0;
        for (var i = 0; i < _count; i++)
        {
            var entry = _entries[i];
            if (!entry.IsOn)
            {
                SlotOf(entry.Component) = NotListed;
                continue;
            }
            while (joined < _joining.Count && ByOrder(_joining[joined], entry.Component) < 0)
                Write(_joining[joined++]);
            Write(entry.Component);
        }
        while (joined < _joining.Count)
            Write(_joining[joined++]);
        Array.Clear(_entries, 0, _count);
        (_entries, _spare) = (_spare, _entries);
        _count = written;
        _joining.Clear();
        _hasGaps = false;

        void Write(Component component)
        {
            if (!component.IsRunning)
            {
                SlotOf(component) = NotListed;
                return;
            }
            SlotOf(component) = written;
            _spare[written++] = new Entry { Component = component, IsOn = true };
        }
    }
}
