namespace Kelmora.Zombies;

/// <summary>A set of record indices, one bit each. Loops go in index order, and members may be added and removed meanwhile.</summary>
public sealed class ZombieSet
{
    private const int WordBits = 64;

    private readonly ulong[] _words = new ulong[(ZSystem.MaxZombies + WordBits) / WordBits];

    public int Count { get; private set; }

    public bool Contains(int index) => (_words[index / WordBits] >> (index % WordBits) & 1) != 0;

    /// <summary>Adds an index; false when it was there already.</summary>
    public bool Add(int index)
    {
        ref var word = ref _words[index / WordBits];
        var bit = 1UL << (index % WordBits);
        if ((word & bit) != 0)
            return false;
        word |= bit;
        Count++;
        return true;
    }

    /// <summary>Removes an index; false when it was not there.</summary>
    public bool Remove(int index)
    {
        ref var word = ref _words[index / WordBits];
        var bit = 1UL << (index % WordBits);
        if ((word & bit) == 0)
            return false;
        word &= ~bit;
        Count--;
        return true;
    }

    public void Clear()
    {
        Array.Clear(_words);
        Count = 0;
    }

    public Enumerator GetEnumerator() => new(this);

    public struct Enumerator
    {
        private readonly ZombieSet _set;
        private ulong _rest;
        private int _word;

        internal Enumerator(ZombieSet set)
        {
            _set = set;
            _word = -1;
            Current = -1;
        }

        public int Current { get; private set; }

        public bool MoveNext()
        {
            while (true)
            {
                // These bits are a copy, so an index that has left the set since is skipped.
                while (_rest != 0)
                {
                    var bit = BitOperations.TrailingZeroCount(_rest);
                    _rest &= _rest - 1;
                    Current = _word * WordBits + bit;
                    if (_set.Contains(Current))
                        return true;
                }
                if (++_word >= _set._words.Length)
                    return false;
                _rest = _set._words[_word];
            }
        }
    }
}
