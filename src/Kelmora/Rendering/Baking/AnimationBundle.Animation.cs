namespace Kelmora.Rendering;

partial class AnimationBundle
{
    /// <summary>
    /// The smallest and the largest positions and rotations in the texture. Its bytes are scaled to these ranges.
    /// </summary>
    public struct BakedData
    {
        public (Vector3 Min, Vector3 Max) BakedPosRange;
        public (Vector3 Min, Vector3 Max) BakedRotRange;
    }

    /// <summary>One animation of a bundle.</summary>
    public sealed class Animation
    {
        public string Name = "";

        /// <summary>The column of the texture for each frame. A frame that was left out lies between two columns.</summary>
        public float[] Frames = [];

        public float Duration;
        public WrapMode WrapMode;

        /// <summary>The frame, with a fraction, at a time from 0 to 1 of the animation's length.</summary>
        public float GetFrameByTimeN(float timeN) => GetFrame(WrapMode, Frames.Length, timeN);

        /// <summary>The column of a frame, as the place of its middle.</summary>
        public float GetIndexByFrame(float frame) => GetIndex(Frames, frame);
    }

    private static float GetFrame(WrapMode mode, int count, float timeN) => (count - 1) * mode switch
    {
        WrapMode.Default or WrapMode.Loop => timeN % 1,
        // A time that is not a number counts as the end.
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
