using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>
/// Lets bright parts of the picture glow. They are made smaller by eight at each step, and all steps are added to the picture
/// together, which costs little time.
/// </summary>
public sealed partial class FastBloomFeature(FastBloomSettings settings) : RenderPass
{
    private const string ShaderName = "FastBloom";
    private const int SmallestSide = 6;

    // Steps larger than this are blended for each pixel.
    private const int LargestGrid = 63;
    private const int MostGrids = 2;

    // The distance in pixels between two vertices of the last mesh.
    private const int CellSize = 8;

    // The passes of the shader.
    private const int Extract = 0, HalveRows = 1, HalveColumns = 2, BlendGrid = 3, Blend = 5, Composite = 6;

    private static readonly PropertyId Threshold = "_Threshold";
    private static readonly PropertyId Intensity = "_Intensity";
    private static readonly PropertyId BlendCount = "_BlendCount";
    private static readonly PropertyId BlendSrc0 = "_BlendSrc0";
    private static readonly PropertyId BlendSrc1 = "_BlendSrc1";

    private readonly Material _material = new(ShaderName);
    private readonly List<RenderTexture> _levels = [];

    public FastBloomSettings Settings { get; } = settings;

    public override RenderStage Stage => RenderStage.Effects;

    public override bool IsWantedBy(Camera camera) => base.IsWantedBy(camera) && Settings.IsOn;

    /// <summary>The size of the next smaller step. In turns, one side is divided by two and the other by four.</summary>
    public static Int2 GetNextSize(Int2 size, int level) => level == 0 ? new(size.X / 2, size.Y / 2)
        : level % 2 == 1 ? new(size.X / 2, size.Y / 4) : new(size.X / 4, size.Y / 2);

    public override void Execute(RenderCommands commands)
    {
        var target = commands.Target!;
        for (var size = GetNextSize(new(target.Width, target.Height), 0); size.X >= SmallestSide && size.Y >= SmallestSide;
            size = GetNextSize(size, _levels.Count))
            _levels.Add(commands.Take(size.X, size.Y));
        if (_levels.Count == 0)
            return;

        _material.SetFloat(Threshold, Settings.Threshold);
        commands.Blit(target, _levels[0], _material, Extract);
        for (var i = 1; i < _levels.Count; i++)
            commands.Blit(_levels[i - 1], _levels[i], _material, i % 2 == 1 ? HalveColumns : HalveRows);
        var blended = BlendUp(commands);

        _material.SetTexture(BlendSrc0, blended);
        _material.SetTexture(BlendSrc1, _levels[0]);
        _material.SetFloat(BlendCount, _levels.Count);
        _material.SetFloat(Intensity, Settings.Intensity);
        commands.SetTarget(target);
        commands.Draw(RequireTesselatedMesh(target.Width / CellSize, target.Height / CellSize), 0, _material, Matrix.Identity, pass: Composite);

        if (!_levels.Contains(blended))
            commands.Release(blended);
        foreach (var level in _levels)
            commands.Release(level);
        _levels.Clear();
    }

    /// <summary>Blends all steps but the largest, starting with the smallest.</summary>
    private RenderTexture BlendUp(RenderCommands commands)
    {
        var blended = _levels[^1];
        for (var i = _levels.Count - 2; i > 0; i--)
        {
            var next = commands.Take(_levels[i].Width, _levels[i].Height);
            _material.SetTexture(BlendSrc0, blended);
            _material.SetFloat(BlendCount, _levels.Count - i);
            if (_levels[i + 1] is { Width: <= LargestGrid, Height: <= LargestGrid } smaller && i >= _levels.Count - 1 - MostGrids)
            {
                _material.SetTexture(BlendSrc1, _levels[i]);
                commands.SetTarget(next);
                commands.Draw(RequireTesselatedQuadMesh(smaller.Width, smaller.Height), 0, _material, Matrix.Identity, pass: BlendGrid + i % 2);
            }
            else
                commands.Blit(_levels[i], next, _material, Blend);
            if (i < _levels.Count - 2)
                commands.Release(blended);
            blended = next;
        }
        return blended;
    }
}
