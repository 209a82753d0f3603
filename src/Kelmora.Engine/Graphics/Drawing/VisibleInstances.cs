namespace Kelmora.Engine.Graphics;

/// <summary>The answer of a culling callback: for each batch, the numbers of its visible instances. Batches may be filled from several threads.</summary>
public sealed class VisibleInstances
{
    private int[] _indices = [];
    private int[] _starts = [0];
    private int[] _counts = [];

    public int BatchCount { get; private set; }

    /// <summary>Room for all instances of a batch; write from the start on, then tell the count.</summary>
    public Span<int> this[int batch] => _indices.AsSpan(_starts[batch], _starts[batch + 1] - _starts[batch]);

    public void SetCount(int batch, int count) => _counts[batch] = Math.Clamp(count, 0, this[batch].Length);

    internal ReadOnlySpan<int> Shown(int batch) => _indices.AsSpan(_starts[batch], _counts[batch]);

    internal void Prepare(List<InstanceBatch> batches)
    {
        BatchCount = batches.Count;
        if (_counts.Length < batches.Count)
        {
            _counts = new int[batches.Count];
            _starts = new int[batches.Count + 1];
        }
        Array.Clear(_counts);
        for (var i = 0; i < batches.Count; i++)
            _starts[i + 1] = _starts[i] + batches[i].Count;
        if (_indices.Length < _starts[batches.Count])
            _indices = new int[_starts[batches.Count]];
    }
}
