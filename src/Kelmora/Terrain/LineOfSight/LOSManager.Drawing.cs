using System.Threading;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

// Brings the map into the picture, with jobs between the world's step and the end of the frame.
public partial class LOSManager
{
    private const int PixelsPerBatch = 2048;

    /// <summary>Schedules this frame's step towards the map, if there is anything to do.</summary>
    /// <param name="dt">The seconds to step by; -1 for those of this frame.</param>
    public void BeginUpdateMap(float dt)
    {
        if (DisplayedOutput is not { } output || LOSSystem is not { } system || GetContext(output.ActiveContextId) is not { IsValid: true } context)
            return;
        if (context.AgentDataVersion == output.AgentDataVersion && output.RequireUpdate[0] <= 0)
            return;
        _textureHandle.Complete();

        var step = output.IsFresh ? byte.MaxValue : (int)((dt < 0 ? Clock.FrameTime : dt) * InterpolationRate + RandomSequence.AtMoment(Clock.Time + 1));
        var after = system.GetContextDataDependency();
        if (system.WorldOffsetG != output.OffsetG)
        {
            var cells = ToCells(system.WorldOffsetG - output.OffsetG);
            if (cells != default)
                after = new OffsetPixels { Delta = cells, Size = Size, pixels = output.Pixels }.Schedule(after);
            output.OffsetG = system.WorldOffsetG;
            UpdateShaderParameters();
        }
        // The result of the last pass is read here, before the next pass starts to count.
        _textureDataState = output.IsFresh || output.RequireUpdate[0] > 0 ? TextureState.Moving : TextureState.Settled;
        output.RequireUpdate[0] = 0;
        output.AgentDataVersion = context.AgentDataVersion;
        output.IsFresh = false;
        _textureHandle = new FillPixels { Interpolation = step, Map = context.Map, pixels = output.Pixels, RequireUpdate = output.RequireUpdate }
            .ScheduleBatch(output.Pixels.Length, PixelsPerBatch, after);
    }

    /// <summary>Sends the pixels to the graphics card if they can have changed.</summary>
    public void EndUpdateMap()
    {
        if (_textureDataState != TextureState.Nothing && DisplayedOutput is { } output)
            Upload(output);
        DrawMarkers();
    }

    /// <summary>Shows the map as it is, at once.</summary>
    public void Forceupdate()
    {
        BeginUpdateMap(10);
        EndUpdateMap();
    }

    private void Upload(ContextOutput output)
    {
        _textureHandle.Complete();
        var version = GetContext(output.ActiveContextId)?.MapDataVersion[0] ?? output.MapDataVersion;
        if (_textureDataState == TextureState.Moving || version != output.MapDataVersion)
        {
            output.MapDataVersion = version;
            output.TextureData.SetPixels<ushort>(output.Pixels.AsSpan());
        }
        _textureDataState = TextureState.Nothing;
    }

    /// <summary>Converts an offset into whole cells; halves are rounded up.</summary>
    private static Int2 ToCells(Int2 offsetG) => new(ToCells(offsetG.X), ToCells(offsetG.Y));
    private static int ToCells(int offsetG) => (offsetG >= 0 ? offsetG + 10 : offsetG - 9) / LOSSystem.Granularity;

    /// <summary>Moves every pixel a step nearer to its cell: green for what is seen now, red for what was ever seen.</summary>
    public struct FillPixels : IJobBatch
    {
        public int Interpolation;
        public NativeArray<LOSSystem.ContextCell> Map;
        public NativeArray<ushort> pixels;
        public NativeArray<int> RequireUpdate;

        public readonly void Execute(int start, int count)
        {
            var isMoving = false;
            var cells = Map.AsSpan(start, count);
            var shown = pixels.AsSpan(start, count);
            for (var i = 0; i < cells.Length; i++)
            {
                var red = Step(shown[i] & 255, cells[i].Discovered);
                var green = Step(shown[i] >> 8, cells[i].Visibility);
                isMoving |= red != cells[i].Discovered || green != cells[i].Visibility;
                shown[i] = (ushort)(red | green << 8);
            }
            if (isMoving)
                Interlocked.Increment(ref RequireUpdate[0]);
        }

        private readonly int Step(int from, int to) => from < to ? Math.Min(from + Interpolation, to) : Math.Max(from - Interpolation, to);
    }

    /// <summary>Moves the picture along with the map's origin.</summary>
    public struct OffsetPixels : IJob
    {
        public Int2 Delta;
        public Int2 Size;
        public NativeArray<ushort> pixels;

        public readonly void Execute() => LOSSystem.ApplyOffset(pixels.AsSpan(), Delta, Size);
    }
}
