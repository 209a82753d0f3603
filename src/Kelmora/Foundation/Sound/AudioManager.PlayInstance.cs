namespace Kelmora.Foundation;

public partial class AudioManager
{
    /// <summary>
    /// Steers one play. Its source goes on to other sounds afterwards, so a handle whose play is over does
    /// nothing and reads as complete.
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

        /// <summary>In the world.</summary>
        public readonly Vector3 Position
        {
            set
            {
                if (IsValid)
                    Instance.Source.Transform.Position = value;
            }
        }

        /// <summary>Ends the sound without telling who waits for its completion.</summary>
        public void Stop()
        {
            if (IsValid)
            {
                Instance.OnComplete = null;
                Instance.Source.Stop();
            }

            this = Invalid;
        }

        /// <param name="rate">Volume a second.</param>
        public readonly void FadeOut(float rate)
        {
            if (IsValid)
                Instance.VolumeChangeRate = -rate;
        }

        /// <summary>Calls back once, when the sound has ended by itself or faded out.</summary>
        public readonly void OnCompleted(Action callback)
        {
            if (IsValid)
                Instance.OnComplete += callback;
        }
    }
}
