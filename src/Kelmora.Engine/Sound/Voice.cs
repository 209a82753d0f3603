using System.Threading;

namespace Kelmora.Engine.Sound;

/// <summary>
/// A clip that is being played, once or in a loop. The game changes its settings; only the mixer moves it forward.
/// </summary>
/// <param name="firstFrame">The frame of the clip from which it is played.</param>
internal sealed class Voice(AudioClip clip, long startFrame, int firstFrame = 0)
{
    private const long One = 1L << 32;

    // Set by the game at any time.
    private float _left;
    private float _right;
    private long _step = One;
    private volatile bool _loop;
    private volatile bool _stopping;

    // Used by the mixer only. The position in the clip is a fixed-point number with 32 bits after the point, so that
    // rounding errors don't add up.
    private long _position = (long)firstFrame << 32;
    private float _leftNow;
    private float _rightNow;
    private bool _heard;
    private volatile bool _isOver;

    public Voice? Next;

    /// <summary>The mixer's frame at which the clip begins.</summary>
    public long StartFrame { get; } = startFrame;

    public bool IsOver => _isOver;

    /// <summary>The seconds of the clip that have been played.</summary>
    public float Time => (float)(Volatile.Read(ref _position) >> 32) / clip.SampleRate;

    public bool Loop
    {
        get => _loop;
        set => _loop = value;
    }

    /// <summary>Ends the sound with a short fade, so that it doesn't click.</summary>
    public void Stop() => _stopping = true;

    public void SetGains(float left, float right)
    {
        // A volume that is not-a-number would silence or spoil all other sounds.
        Volatile.Write(ref _left, left > 0 ? left : 0);
        Volatile.Write(ref _right, right > 0 ? right : 0);
    }

    /// <param name="pitch">1 plays the clip as it was made, 2 an octave higher in half the time.</param>
    public void SetPitch(float pitch) => Volatile.Write(ref _step,
        (long)(Math.Clamp(pitch, 0, 64) * (double)clip.SampleRate / SoundMixer.SampleRate * One));

    /// <summary>
    /// Adds the sound to the output, which starts at the mixer's frame <paramref name="now"/>. Returns false when the
    /// sound is over.
    /// </summary>
    public bool Mix(Span<float> output, long now)
    {
        var frames = output.Length / 2;
        if (StartFrame >= now + frames)
            return !TryEnd(_stopping);
        if (StartFrame > now)
            output = output[((int)(StartFrame - now) * 2)..];

        frames = output.Length / 2;
        var left = _stopping ? 0 : Volatile.Read(ref _left);
        var right = _stopping ? 0 : Volatile.Read(ref _right);
        if (!_heard)
        {
            // A new sound starts at its full volume; only later changes are gradual.
            _leftNow = left;
            _rightNow = right;
            _heard = true;
        }
        var leftStep = (left - _leftNow) / frames;
        var rightStep = (right - _rightNow) / frames;
        var isSilent = left == 0 && right == 0 && _leftNow == 0 && _rightNow == 0;
        var goesOn = isSilent ? Skip(frames) : MixFrames(output, leftStep, rightStep);
        _leftNow = left;
        _rightNow = right;
        return goesOn && !TryEnd(_stopping);
    }

    /// <summary>Lets the sound go on without computing samples. Returns false when it is over.</summary>
    public bool Skip(long frames, long now)
    {
        if (TryEnd(_stopping))
            return false;
        var late = Math.Max(StartFrame - now, 0);
        return late >= frames || Skip(frames - late);
    }

    private bool Skip(long frames)
    {
        var length = (long)clip.FrameCount << 32;
        var step = Volatile.Read(ref _step);
        if (step == 0)
            return true;
        var left = length - _position;
        if (frames <= (left - 1) / step)
        {
            _position += frames * step;
            return true;
        }
        if (!_loop)
            return !TryEnd(true);
        // Complete rounds of the loop don't matter, only the position within the clip.
        _position = (long)((_position + (Int128)frames * step) % length);
        return true;
    }

    private bool TryEnd(bool isOver)
    {
        if (isOver)
            _isOver = true;
        return isOver;
    }

    private bool MixFrames(Span<float> output, float leftStep, float rightStep)
    {
        var samples = clip.SampleArray;
        var channels = clip.Channels;
        var length = (long)clip.FrameCount << 32;
        var lastFrame = length - One;
        var step = Volatile.Read(ref _step);
        var (position, left, right) = (_position, _leftNow, _rightNow);
        var i = 0;
        while (i < output.Length)
        {
            if (position < lastFrame)
            {
                // Until the last frame of the clip, each frame has a next one to interpolate with.
                var frames = step == 0 ? int.MaxValue : (lastFrame - position - 1) / step + 1;
                var end = (int)Math.Min(output.Length, i + frames * 2);
                if (channels == 1)
                    for (; i < end; i += 2, position += step, left += leftStep, right += rightStep)
                    {
                        var at = (int)(position >> 32);
                        var sample = samples[at];
                        sample += (samples[at + 1] - sample) * ((uint)position * (1f / One));
                        output[i] += sample * left;
                        output[i + 1] += sample * right;
                    }
                else
                    for (; i < end; i += 2, position += step, left += leftStep, right += rightStep)
                    {
                        var at = (int)(position >> 32) * 2;
                        var part = (uint)position * (1f / One);
                        output[i] += (samples[at] + (samples[at + 2] - samples[at]) * part) * left;
                        output[i + 1] += (samples[at + 1] + (samples[at + 3] - samples[at + 1]) * part) * right;
                    }
                continue;
            }

            if (position >= length)
            {
                if (!_loop)
                    return !TryEnd(true);
                position %= length;
                continue;
            }

            // The last frame is interpolated with the first one of the next round, or with silence.
            var last = samples.Length - channels;
            var onward = _loop ? 1f : 0f;
            var share = (uint)position * (1f / One);
            output[i] += (samples[last] + (samples[0] * onward - samples[last]) * share) * left;
            output[i + 1] += (samples[^1] + (samples[channels - 1] * onward - samples[^1]) * share) * right;
            i += 2;
            position += step;
            left += leftStep;
            right += rightStep;
        }
        _position = position;
        return position < length || _loop || !TryEnd(true);
    }
}
