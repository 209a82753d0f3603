using Kelmora.Engine.Sound;
using Kelmora.Foundation;

namespace Kelmora;

/// <summary>
/// The sounds of the land: occasional calls, such as gulls, hinges and owls, one at a time, and
/// steady hums at some places.
/// </summary>
public sealed class PlaceSounds : Component
{
    /// <summary>Seconds of silence between two calls.</summary>
    private const float Gap = 1;

    /// <summary>The change of a hum's volume per second when it starts and ends.</summary>
    private const float FadeRate = 0.5f;

    /// <summary>Plays all calls, each at its own place.</summary>
    public required AudioSource Caller;

    public Call[] Calls = [];
    public Hum[] Hums = [];

    private float _quietUntil;

    /// <param name="Shortest">The fewest seconds until the call is played again.</param>
    /// <param name="Longest">The most seconds until the call is played again.</param>
    /// <param name="Far">The distance beyond which the sound is silent.</param>
    /// <param name="IsHeard">Whether the call can be played at this moment; null when it always can.</param>
    /// <param name="Walker">
    /// The moving object from which the call comes; null when the call comes from its place.
    /// </param>
    public sealed record Call(AudioClipBundle? Sound, Vector3 Place, float Shortest, float Longest, float Far = 110, Func<bool>? IsHeard = null,
        Transform? Walker = null)
    {
        public Vector3 Place { get => Walker.IsAlive() ? Walker.Position : field; } = Place;

        internal float Next { get; set; } = Clock.Time + Chance.Range(0, Longest);
    }

    public sealed record Hum(AudioSource Source, Func<bool> IsHeard);

    protected override void OnFrame()
    {
        foreach (var hum in Hums)
            hum.Source.Volume = Scalar.MoveTowards(hum.Source.Volume, hum.IsHeard() ? 1 : 0, Clock.FrameTime * FadeRate);
        if (Caller.IsPlaying)
            _quietUntil = Clock.Time + Gap;
        else if (Clock.Time >= _quietUntil)
            PlayNext();
    }

    /// <summary>Plays the call that has been due the longest. Calls that can't be heard now are postponed.</summary>
    private void PlayNext()
    {
        Call? next = null;
        foreach (var call in Calls)
        {
            if (call.Next > Clock.Time)
                continue;
            if (!Audio.IsInEarshot(call.Place, call.Far) || call.IsHeard?.Invoke() == false)
                call.Next = Clock.Time + Chance.Range(0, call.Shortest);
            else if (next is null || call.Next < next.Next)
                next = call;
        }
        if (next is null)
            return;
        next.Next = Clock.Time + Chance.Range(next.Shortest, next.Longest);
        if (next.Sound is not { Clips.Length: > 0 } sound)
            return;
        Caller.Transform.Position = next.Place;
        Caller.Clip = sound.Clips[Chance.Range(0, sound.Clips.Length)];
        Caller.FarDistance = next.Far;
        Caller.Volume = sound.Volume.GetField();
        Caller.Pitch = sound.Pitch.GetField();
        Caller.Play();
    }
}
