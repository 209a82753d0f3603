using Kelmora.Terrain;

namespace Kelmora.Tests.Terrain;

/// <summary>
/// A small flat land under fog, with hills where a test needs them, and a slow second calculation of what is visible.
/// </summary>
internal sealed class SightLand
{
    public const int Scale = 40;
    public const short Tall = 80;

    private readonly short[] _ground;
    private readonly Int2 _size;

    public SightLand(int width, int height)
    {
        _size = new(width, height);
        _ground = new short[width * height];
        System.BeginUpdateTerrain = after =>
        {
            after.Complete();
            for (var i = 0; i < _ground.Length; i++)
                if (System.HeightDirty.Contains(i % width, i / width))
                    System.TerrainCells[i] = new(_ground[i]);
            return default;
        };
        System.Initialise(1, _size, Scale);
        System.Contexts[0].ReferenceCount = 1;
    }

    public LOSSystem System { get; } = new();

    /// <summary>In world units.</summary>
    public static Vector2 PlaceOf(int x, int y)
    {
        Vector2 place = LOS.HexGridHelper.HGridToPosG(new(x, y), Scale);
        return place / LOSSystem.Granularity;
    }

    public void Raise(int x, int y, short height = Tall)
    {
        _ground[x + y * _size.X] = height;
        System.MarkHeightDirty(new(x, y, 1, 1));
    }

    public void Look(int id, Vector2 from, float range, float eyes = 2) => System.RegisterAgent(id, AgentAt(from, range, eyes), true);

    public static LOSSystem.Agent AgentAt(Vector2 from, float range, float eyes = 2) =>
        new(new(LOSSystem.WorldToLos(from), LOSSystem.WorldToLosRange(range), 0, (byte)LOSSystem.WorldToLosAltitude(eyes)), 0);

    public void Update()
    {
        System.UpdateContexts();
        System.CompleteUpdate();
    }

    public byte Seen(int x, int y) => System.GetLOSAt(0, new(x, y)).Visibility;

    public byte[] Map() => [.. System.Contexts[0].Map.AsSpan().ToArray().Select(cell => cell.Visibility)];

    /// <summary>The map for the same viewers, hills and walls, calculated from the beginning.</summary>
    public byte[] MapFromScratch()
    {
        var fresh = new SightLand(_size.X, _size.Y);
        _ground.CopyTo(fresh._ground, 0);
        foreach (var (id, agent) in System.Contexts[0].Agents)
            fresh.System.RegisterAgent(id, new(agent, 0), true);
        foreach (var wall in System.Blockers)
        {
            var copy = wall;
            fresh.System.RegisterBlocker(ref copy, true);
        }
        fresh.Update();
        return fresh.Map();
    }

    /// <summary>How much of a cell is seen along straight lines, from 0 to 1: lines to its middle and to six places around it.</summary>
    public float Draw(Vector2 from, int x, int y)
    {
        var middle = PlaceOf(x, y);
        var open = IsOpen(from, middle, new(x, y)) ? 1 : 0;
        for (var i = 0; i < 6; i++)
            open += IsOpen(from, middle + 0.8f * new Vector2(MathF.Cos(i * MathF.PI / 3), MathF.Sin(i * MathF.PI / 3)), new(x, y)) ? 1 : 0;
        return open / 7f;
    }

    private bool IsOpen(Vector2 from, Vector2 to, Int2 target)
    {
        var own = System.WorldGToCell(LOSSystem.WorldToLos(from));
        var steps = (int)(Vector2.Distance(from, to) * 10) + 1;
        for (var i = 0; i < steps; i++)
        {
            var cell = System.WorldGToCell(LOSSystem.WorldToLos(Vector2.Lerp(from, to, i / (float)steps)));
            if (cell != own && cell != target && System.Size.Contains(cell) && _ground[cell.X + cell.Y * _size.X] >= Tall)
                return false;
        }
        return true;
    }
}
