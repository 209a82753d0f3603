namespace Kelmora.Zombies;

/// <summary>
/// Which zombies attack which target: a chain of indices for each target, so that adding and removing one costs the same among a thousand.
/// </summary>
public sealed class AttackerRegister
{
    private const int None = 0;

    // Indices count from 1 here, so that 0, as in a fresh array, means none.
    private int[] _first = new int[32];
    private readonly int[] _next = new int[ZSystem.MaxZombies + 1];
    private readonly int[] _previous = new int[ZSystem.MaxZombies + 1];

    public void Add(int targetIndex, int zombieIndex)
    {
        if (targetIndex >= _first.Length)
            Array.Resize(ref _first, Math.Max(targetIndex + 1, _first.Length * 2));
        var link = zombieIndex + 1;
        var first = _first[targetIndex];
        _next[link] = first;
        _previous[link] = None;
        _previous[first] = link;
        _first[targetIndex] = link;
    }

    public void Remove(int targetIndex, int zombieIndex)
    {
        var link = zombieIndex + 1;
        if (_previous[link] != None)
            _next[_previous[link]] = _next[link];
        else if (targetIndex < _first.Length && _first[targetIndex] == link)
            _first[targetIndex] = _next[link];
        if (_next[link] != None)
            _previous[_next[link]] = _previous[link];
        _next[link] = _previous[link] = None;
    }

    public int GetCount(int targetIndex)
    {
        var count = 0;
        foreach (var _ in GetValues(targetIndex))
            count++;
        return count;
    }

    /// <summary>The zombies that attack a target, for foreach. The present one may be removed in the loop.</summary>
    public Attackers GetValues(int targetIndex) =>
        new(this, (uint)targetIndex < (uint)_first.Length ? _first[targetIndex] : None);

    public struct Attackers
    {
        private readonly AttackerRegister _register;
        private int _coming;

        internal Attackers(AttackerRegister register, int first)
        {
            _register = register;
            _coming = first;
        }

        public int Current { get; private set; }

        public readonly Attackers GetEnumerator() => this;

        public bool MoveNext()
        {
            if (_coming == None)
                return false;
            Current = _coming - 1;
            _coming = _register._next[_coming];
            return true;
        }
    }
}
