namespace Kelmora.Engine.Graphics;

/// <summary>
/// The result of <see cref="IInstanceCulling"/>: for each batch, the indices of its visible instances. Several threads
/// may fill different batches at the same time.
/// </summary>
public sealed class VisibleInstances
{
    private int[] _indices = [];
    private int[] _starts = [0];
    private int[] _counts = [];

    public int BatchCount { get; private set; }

    /// <summary>
    /// The space for the indices of a batch's visible instances. Fill it from the start, then call
    /// <see cref="SetCount"/>.
    /// </summary>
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
