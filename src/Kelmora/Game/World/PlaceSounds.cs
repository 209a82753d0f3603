using Kelmora.Engine.Sound;
using Kelmora.Foundation;

namespace Kelmora;

/// <summary>What the land itself has to say: gulls, hinges and owls now and then, one at a time, and here and there a hum that stays.</summary>
public sealed class PlaceSounds : Component
{
    /// <summary>Seconds of quiet between any two calls.</summary>
    private const float Gap = 1;

    /// <summary>By how much a hum's volume changes in a second, as it comes or goes.</summary>
    private const float FadeRate = 0.5f;

    /// <summary>Plays all calls, from where they belong.</summary>
    public required AudioSource Caller;

    public Call[] Calls = [];
    public Hum[] Hums = [];

    private float _quietUntil;

    /// <param name="Shortest">Seconds until it is heard again.</param>
    /// <param name="Longest">The same, at most.</param>
    /// <param name="Far">Who is farther away doesn't hear it.</param>
    /// <param name="IsHeard">None for always.</param>
    /// <param name="Walker">Who calls, if he does not stay in his place.</param>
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

    /// <summary>Plays the call that has waited longest. Nobody saves up calls while he isn't heard.</summary>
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
