namespace Kelmora.Rendering;

partial class AnimationBundle
{
    /// <summary>The least and the greatest of places and of turns, between which the picture's bytes lie.</summary>
    public struct BakedData
    {
        public (Vector3 Min, Vector3 Max) BakedPosRange;
        public (Vector3 Min, Vector3 Max) BakedRotRange;
    }

    /// <summary>One animation of a bundle.</summary>
    public sealed class Animation
    {
        public string Name = "";

        /// <summary>The picture's column for each moment; between two columns lies what is between two moments.</summary>
        public float[] Frames = [];

        public float Duration;
        public WrapMode WrapMode;

        /// <summary>The moment, with a fraction, at a time of which 1 is one full round.</summary>
        public float GetFrameByTimeN(float timeN) => GetFrame(WrapMode, Frames.Length, timeN);

        /// <summary>The middle of a moment's column.</summary>
        public float GetIndexByFrame(float frame) => GetIndex(Frames, frame);
    }

    private static float GetFrame(WrapMode mode, int count, float timeN) => (count - 1) * mode switch
    {
        WrapMode.Default or WrapMode.Loop => timeN % 1,
        // Not a number counts as the end.
        WrapMode.Once or WrapMode.ClampForever => timeN < 1 ? timeN : 1,
        WrapMode.PingPong => MathF.Abs((timeN + 1) % 2 - 1),
        _ => timeN,
    };

    private static float GetIndex(ReadOnlySpan<float> frames, float frame)
    {
        var i = Math.Clamp((int)frame, 0, frames.Length - 1);
        var j = Math.Min(i + 1, frames.Length - 1);
        return frames[i] + (frames[j] - frames[i]) * (frame - i) + 0.5f;
    }
}
