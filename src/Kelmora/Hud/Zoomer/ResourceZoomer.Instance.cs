using Kelmora.Engine.Interface;
using Kelmora.Store;

namespace Kelmora.Hud;

public sealed partial class ResourceZoomer
{
    /// <summary>A group of icons that fly together. Fields that are 0 or not set are chosen when the flight starts.</summary>
    public struct Instance
    {
        public ResourceZoomerType? Type;
        public Currency? Currency;
        public float StartTime;

        /// <summary>Seconds until the last icon arrives.</summary>
        public float Duration;

        public int Layer;

        /// <summary>Where the icons start; the pointer when it is not set.</summary>
        public TransformOffset Source;

        /// <summary>
        /// Seconds between the starts of the first and the last icon. When negative, the icons start in reverse order.
        /// </summary>
        public float SourceTimeFade;

        /// <summary>Where the icons go; the counter of the currency when it is not set.</summary>
        public TransformOffset Destination;

        /// <summary>
        /// Seconds between the arrivals of the first and the last icon. When positive, the icons arrive in reverse order.
        /// </summary>
        public float DestTimeFade;

        public float BeginScale;
        public float EndScale;

        /// <summary>How far the icons stray; when negative, as a share of the distance.</summary>
        public float Spread;

        public int Count;
        public int Seed;

        /// <summary>The image of each icon, when they fly over the pages.</summary>
        public Image?[]? UIImages;

        internal Vector3 LastSource;
        internal Vector3 LastDestination;

        public Instance(Currency? currency)
        {
            Currency = currency;
            BeginScale = EndScale = 0.5f;
            Count = 1;
        }

        /// <summary>Creates a group for an income. The more is earned, the more icons fly.</summary>
        public Instance(ResourceSet income) : this(income.Currency)
        {
            Count = income.Amount <= 3 ? (int)income.Amount : 3 + (int)Math.Floor(Math.Log(income.Amount - 2));
            DestTimeFade = 0.2f;
            Spread = -0.2f * MathF.Min(Count * 0.25f, 1);
        }
    }
}
