/*
 * Computes the flight of every icon anew each frame from its burst's start time, seed and anchors,
 * so no state is kept per icon. OnAfterFrame calls Update for each burst, which gets an icon's
 * times from GetTimings, plays the sounds that fall due, and passes place and scale to Draw.
 * Sounds depend on _time0, the time of the previous update, which OnAfterFrame sets only after all
 * bursts are done.
 */
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Hud;

// Finds when each icon starts and arrives, and where it is in between.
public sealed partial class ResourceZoomer
{
    private const uint LargestIndex = 0x7FFF_FFFF;
    private const uint SeedOffset = 62;
    private const float ScalingPart = 0.1f;

    /// <summary>When one icon starts and arrives.</summary>
    public readonly record struct Timings(float BeginTime, float EndTime)
    {
        /// <summary>
        /// Equal times would divide by zero, so such an icon stays at 0.
        /// </summary>
        public float GetInterpolation(float time) => BeginTime == EndTime ? 0 : Scalar.Clamp01((time - BeginTime) / (EndTime - BeginTime));
    }

    public static Timings GetTimings(in Instance burst, int index)
    {
        // Runs from 0 to just below 1. With 4 icons, start 10, duration 1 and DestTimeFade 0.2,
        // icon 0 arrives at 11 and icon 3 at 10.85. No arrival is later than start plus duration,
        // when OnAfterFrame removes the burst.
        var part = (float)index / burst.Count;
        return new(
            burst.StartTime + MathF.Abs(burst.SourceTimeFade) * (burst.SourceTimeFade >= 0 ? part : 1 - part),
            burst.StartTime + burst.Duration - MathF.Abs(burst.DestTimeFade) * (burst.DestTimeFade >= 0 ? part : 1 - part));
    }

    /// <summary>
    /// Open at the start and closed at the end, so consecutive frames never both claim the same
    /// event.
    /// </summary>
    public static bool FramePasses(float time0, float time1, float eventTime) => time0 < eventTime && eventTime <= time1;

    /// <summary>How far an icon strays in each direction, from -1 to 1. It stays the same for the whole flight.</summary>
    internal static Vector3 GetScatter(int seed, int index)
    {
        // The mask keeps 31 bits, so adding the offset can't overflow.
        var luck = new RandomSequence(RandomSequence.Step(RandomSequence.Hash((unchecked((uint)(seed + index)) & LargestIndex) + SeedOffset)));
        return new(luck.Float() * 2 - 1, luck.Float() * 2 - 1, luck.Float() * 2 - 1);
    }

    private void Update(ref Instance burst, float now)
    {
        // Written through the ref into the list's own element, so the flight goes on from the last
        // known place when an anchor's object is gone.
        burst.LastSource = GetPosition(burst.Source, burst.Layer, burst.LastSource);
        burst.LastDestination = GetPosition(burst.Destination, burst.Layer, burst.LastDestination);
        var (sourceWay, destinationWay) = (burst.Source.WorldDirection, burst.Destination.WorldDirection);
        for (var i = 0; i < burst.Count; i++)
        {
            var timings = GetTimings(burst, i);
            if (burst.Type is { } type)
                PlaySounds(type, timings, i, burst.Count, now);
            if (timings.BeginTime != timings.EndTime && now >= timings.EndTime)
            {
                // Scale 0 hides an arrived icon while the rest of its burst still flies.
                Draw(burst, i, default, 0);
                continue;
            }
            var t = timings.GetInterpolation(now);
            // The source direction grows with t and the destination direction fades out, which
            // bends the path but leaves both end points exact.
            var from = burst.LastSource + sourceWay * t;
            var to = burst.LastDestination + destinationWay * (1 - t);
            var place = from + (to - from) * Animation.Linear.Evaluate(t) + GetScatter(burst.Seed, i) * (Animation.Spread.Evaluate(t) * burst.Spread);
            Draw(burst, i, place, GetScale(burst, t));
        }
    }

    private void PlaySounds(ResourceZoomerType type, Timings timings, int index, int count, float now)
    {
        if (FramePasses(_time0, now, timings.BeginTime))
            (index == 0 && type.SoundTickInitial is { } initial ? initial : type.SoundTickIn).PlayOrNull();
        if (FramePasses(_time0, now, timings.EndTime))
            (index == count - 1 && type.SoundTickFinal is { } final ? final : type.SoundTickOut).PlayOrNull();
    }

    private static float GetScale(in Instance burst, float t)
    {
        // With BeginScale 0.5, t = 0.05 gives 0.75; full size is reached at 0.1, and the last
        // tenth blends towards EndScale.
        var scale = t < ScalingPart ? burst.BeginScale + t / ScalingPart * (1 - burst.BeginScale) : 1;
        return t > 1 - ScalingPart ? burst.EndScale + (1 - t) / ScalingPart * (scale - burst.EndScale) : scale;
    }

    private static void Draw(in Instance burst, int index, Vector3 place, float scale)
    {
        if (burst.UIImages is { } images)
        {
            // An entry is null when AddImage found no sprite.
            if (images[index] is not { } image || !image.IsAlive())
                return;
            image.Transform.LocalScale = new(scale);
            if (scale > 0)
                image.Transform.Position = place;
        }
        else if (scale > 0 && burst.Type is { Object: not null } type)
            InstancedMesh.DrawMesh(type.Model, Matrix.Placed(place, Quaternion.Identity, new(scale)), layer: burst.Layer);
    }
}
