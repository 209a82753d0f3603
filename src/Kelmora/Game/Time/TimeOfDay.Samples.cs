namespace Kelmora;

// The samples are used as an endless sequence. When mirrored, they run from midnight to noon and back again.
public sealed partial class TimeOfDay
{
    /// <summary>
    /// The position of a time in the endless sequence. Its fraction tells how far the time is between two samples.
    /// </summary>
    private float GetSampleIndex(float time)
    {
        var day = (int)MathF.Floor(time / FullDay);
        var at = time - FullDay * day;
        var start = day;
        if (MirrorAround180)
        {
            start = 2 * day;
            if (at > Noon)
            {
                start++;
                at = FullDay - at;
            }
        }

        for (var next = 0; next <= Captures.Length; next++)
        {
            if (TimeOf(next) < at)
                continue;
            var last = next - 1;
            var (from, to) = (TimeOf(last), TimeOf(next));
            var position = last + (from == to ? 0 : Scalar.Clamp01((at - from) / (to - from)));
            if (MirrorAround180 && (start & 1) != 0)
                position = Captures.Length - 1 - position;
            return position + start * Captures.Length;
        }
        return -1;
    }

    private ref readonly LightCapture SampleAt(int index)
    {
        var (cycle, place) = Split(index);
        return ref Captures[MirrorAround180 && (cycle & 1) != 0 ? Captures.Length - 1 - place : place];
    }

    private float TimeOf(int index)
    {
        var cycle = Split(index).Cycle;
        var time = SampleAt(index).TimeOfDay;
        return !MirrorAround180 ? time + FullDay * cycle
            : ((cycle & 1) != 0 ? FullDay - time : time) + FullDay * (cycle >> 1);
    }

    private (int Cycle, int Place) Split(int index)
    {
        var cycle = (int)MathF.Floor(index / (float)Captures.Length);
        return (cycle, index - cycle * Captures.Length);
    }
}
