namespace Kelmora.Foundation;

public partial class AudioManager
{
    /// <summary>
    /// Controls one play of a sound. When the play is over, its source is used for other sounds; then the handle does
    /// nothing, and reads as complete.
    /// </summary>
    public struct PlayInstance(SourceInstance instance)
    {
        public static readonly PlayInstance Invalid;

        public SourceInstance? Instance { get; private set; } = instance;
        public int PlayId { get; private set; } = instance.PlayCounter;

        [MemberNotNullWhen(true, nameof(Instance))]
        public readonly bool IsValid => Instance is not null && Instance.PlayCounter == PlayId;

        public readonly bool IsComplete => !IsValid || !Instance.Source.IsPlaying;

        public readonly float Volume
        {
            get => IsValid ? Instance.Source.Volume : 0;
            set
            {
                if (IsValid)
                    Instance.Source.Volume = value;
            }
        }

        public readonly float Pitch
        {
            get => IsValid ? Instance.Source.Pitch : 0;
            set
            {
                if (IsValid)
                    Instance.Source.Pitch = value;
            }
        }

        public readonly bool Looping
        {
            set
            {
                if (IsValid)
                    Instance.Source.Loop = value;
            }
        }

        /// <summary>The position of the sound in the world.</summary>
        public readonly Vector3 Position
        {
            set
            {
                if (IsValid)
                    Instance.Source.Transform.Position = value;
            }
        }

        /// <summary>Stops the sound, without calling the callbacks for its completion.</summary>
        public void Stop()
        {
            if (IsValid)
            {
                Instance.OnComplete = null;
                Instance.Source.Stop();
            }

            this = Invalid;
        }

        /// <param name="rate">The volume that the sound loses per second.</param>
        public readonly void FadeOut(float rate)
        {
            if (IsValid)
                Instance.VolumeChangeRate = -rate;
        }

        /// <summary>Calls back once, when the sound has ended by itself or has faded out.</summary>
        public readonly void OnCompleted(Action callback)
        {
            if (IsValid)
                Instance.OnComplete += callback;
        }
    }
}
