namespace Kelmora.Engine.Graphics;

/// <summary>
/// The draws of one frame, with copies of their matrices and properties. The arrays are reused from frame to frame.
/// </summary>
public sealed class DrawQueue
{
    private readonly List<PropertySet> _copies = [];
    private QueuedDraw[] _draws = new QueuedDraw[64];
    private Matrix[] _matrices = new Matrix[1024];
    private int _count;
    private int _matrixCount;
    private int _copyCount;
    private int _frame;
    private (PropertySet? Source, int Version) _copied;

    public ReadOnlySpan<QueuedDraw> Draws
    {
        get
        {
            BeginFrame();
            return _draws.AsSpan(0, _count);
        }
    }

    public ReadOnlySpan<Matrix> MatricesOf(in QueuedDraw draw) => _matrices.AsSpan(draw.FirstMatrix, draw.Count);

    /// <summary>Removes all draws of the frame.</summary>
    public void Clear()
    {
        Array.Clear(_draws, 0, _count);
        _count = 0;
        _matrixCount = 0;
        _copyCount = 0;
        _copied = default;
    }

    internal void Add(Mesh mesh, int subMesh, Material material, ReadOnlySpan<Matrix> matrices, PropertySet? properties, int layer, Shadows shadows)
    {
        if (matrices.IsEmpty)
            return;
        BeginFrame();
        if (_matrices.Length < _matrixCount + matrices.Length)
            Array.Resize(ref _matrices, Math.Max(_matrixCount + matrices.Length, _matrices.Length * 2));
        matrices.CopyTo(_matrices.AsSpan(_matrixCount));
        Add(new(mesh, subMesh, material, Copy(properties), _matrixCount, matrices.Length, layer, shadows));
        _matrixCount += matrices.Length;
    }

    internal void AddIndirect(Mesh mesh, int subMesh, Material material, Bounds bounds, GraphicsBuffer arguments, int byteOffset,
        PropertySet? properties, int layer, Shadows shadows)
    {
        BeginFrame();
        Add(new(mesh, subMesh, material, Copy(properties), 0, 0, layer, shadows)
        {
            Arguments = arguments, ArgumentsOffset = byteOffset, Bounds = bounds,
        });
    }

    private void Add(in QueuedDraw draw)
    {
        if (_count == _draws.Length)
            Array.Resize(ref _draws, _count * 2);
        _draws[_count++] = draw;
    }

    // A frame that isn't drawn, as in a minimised window, leaves its draws in the queue, so each new frame removes
    // them.
    private void BeginFrame()
    {
        if (_frame == Clock.FrameCount)
            return;
        _frame = Clock.FrameCount;
        Clear();
    }

    private PropertySet? Copy(PropertySet? properties)
    {
        if (properties is null || properties.IsEmpty)
            return null;
        // The parts of a model are drawn with the same properties, which then need only one copy.
        if (_copied == (properties, properties.Version))
            return _copies[_copyCount - 1];
        if (_copyCount == _copies.Count)
            _copies.Add(new());
        _copied = (properties, properties.Version);
        _copies[_copyCount].CopyFrom(properties);
        return _copies[_copyCount++];
    }
}
