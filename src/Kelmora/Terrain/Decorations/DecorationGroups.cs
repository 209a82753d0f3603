namespace Kelmora.Terrain;

/// <summary>
/// Chooses the kinds of decorations that are placed in one pass: those first that many surfaces ask for, and two of one
/// surface only when there are no others.
/// </summary>
internal sealed class DecorationGroups(int layerCount)
{
    private const int ForEachChosen = 64;

    // For each surface, a bit for each kind that still has to be placed.
    private readonly int[] _waiting = new int[layerCount];
    private readonly int[] _chosenOf = new int[layerCount];

    public void Add(int layer, int type) => _waiting[layer] |= 1 << type;

    /// <summary>Takes the kinds of the next pass, and returns how many there are.</summary>
    public int TakePass(Span<int> chosen)
    {
        Array.Clear(_chosenOf);
        var count = 0;
        while (count < chosen.Length && FindBest() is >= 0 and var type)
        {
            chosen[count++] = type;
            for (var i = 0; i < _waiting.Length; i++)
                if ((_waiting[i] >> type & 1) != 0)
                {
                    _waiting[i] &= ~(1 << type);
                    _chosenOf[i]++;
                }
        }
        return count;
    }

    private int FindBest()
    {
        var (best, bestScore) = (-1, int.MinValue);
        for (var type = 0; type < 16; type++)
        {
            var (count, worst) = (0, int.MaxValue);
            for (var i = 0; i < _waiting.Length; i++)
                if ((_waiting[i] >> type & 1) != 0)
                {
                    count++;
                    worst = Math.Min(worst, BitOperations.PopCount((uint)_waiting[i]) - ForEachChosen * _chosenOf[i]);
                }
            if (count > 0 && count + ForEachChosen * worst is var score && score > bestScore)
                (best, bestScore) = (type, score);
        }
        return best;
    }
}
