/*
 * Stands in for a graphics card: clears, views, copies and compute calls do nothing, and reads
 * return a failed result. While recording is on, Draw joins its command with the target and
 * matrices that were set last, so both must be set before it. BeginFrame empties the record.
 */
namespace Kelmora.Engine.Graphics;

/// <summary>
/// A device without a graphics card. It draws nothing, but can record what would have been drawn, for tests.
/// </summary>
public sealed class HeadlessDevice : GraphicsDevice
{
    private readonly List<RecordedDraw> _draws = [];
    /// <summary>
    /// Holds one matrix from the start, because a draw with an arguments buffer arrives with first
    /// instance 0 and count Max(1, 0) = 1, even when no matrices were set.
    /// </summary>
    private Matrix[] _instances = [Matrix.Identity];
    private RenderTexture? _target;

    public override string Description => "no graphics card";
    public override bool SupportsCompute => false;

    /// <summary>True to keep the draws of each frame in <see cref="Draws"/> until the next one.</summary>
    public bool Records { get; init; }

    /// <summary>
    /// This is the live list, so copy it to keep draws beyond the next BeginFrame.
    /// </summary>
    public IReadOnlyList<RecordedDraw> Draws => _draws;

    public override void Dispose() { }

    internal override void BeginFrame() => _draws.Clear();
    internal override void SetTarget(RenderTexture? target, RectInt view, RectInt clip) => _target = target;
    internal override void Clear(Color? color, bool depth) { }
    internal override void SetView(in ViewBlock view) { }

    internal override void SetInstances(ReadOnlySpan<Matrix> matrices)
    {
        // The matrices are copied because ViewList overwrites its array when it gathers again.
        if (Records && !matrices.IsEmpty)
            _instances = matrices.ToArray();
    }

    internal override void Draw(in DrawCommand command)
    {
        if (Records)
            _draws.Add(new(_target, command.Mesh, command.SubMesh, command.Material, command.Properties,
                _instances.AsSpan(command.FirstInstance, command.Count).ToArray(), command.Pass == DrawCommand.DepthPass));
    }

    internal override void Copy(RenderTexture source, RenderTexture? target) { }
    internal override void Dispatch(ComputeShader shader, string kernel, int x, int y, int z) { }
    internal override void SetCount(GraphicsBuffer buffer, int count) { }
    internal override void CopyCount(GraphicsBuffer source, GraphicsBuffer target, int byteOffset) { }
    internal override Readback Read(GraphicsBuffer buffer, int byteOffset, int byteCount) => new Readback.Failed();
    internal override Readback Read(RenderTexture? source, RectInt rect) => new Readback.Failed();
}
