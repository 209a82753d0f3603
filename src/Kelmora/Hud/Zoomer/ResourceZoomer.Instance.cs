using Kelmora.Engine.Interface;
using Kelmora.Store;

namespace Kelmora.Hud;

public sealed partial class ResourceZoomer
{
    /// <summary>Some icons that fly together. What is 0 or not set is chosen when they start.</summary>
    public struct Instance
    {
        public ResourceZoomerType? Type;
        public Currency? Currency;
        public float StartTime;

        /// <summary>Seconds until the last one arrives.</summary>
        public float Duration;

        public int Layer;

        /// <summary>The pointer, when there is none.</summary>
        public TransformOffset Source;

        /// <summary>Over how many seconds they set out; below 0 the first one is the last.</summary>
        public float SourceTimeFade;

        /// <summary>The counter of the currency, when there is none.</summary>
        public TransformOffset Destination;

        /// <summary>Over how many seconds they arrive; above 0 the first one is the last.</summary>
        public float DestTimeFade;

        public float BeginScale;
        public float EndScale;

        /// <summary>How far they stray; below 0 a part of the way.</summary>
        public float Spread;

        public int Count;
        public int Seed;

        /// <summary>One for each icon that flies over the pages.</summary>
        public Image?[]? UIImages;

        internal Vector3 LastSource;
        internal Vector3 LastDestination;

        public Instance(Currency? currency)
        {
            Currency = currency;
            BeginScale = EndScale = 0.5f;
            Count = 1;
        }

        /// <summary>The more is earned, the more fly.</summary>
        public Instance(ResourceSet income) : this(income.Currency)
        {
            Count = income.Amount <= 3 ? (int)income.Amount : 3 + (int)Math.Floor(Math.Log(income.Amount - 2));
            DestTimeFade = 0.2f;
            Spread = -0.2f * MathF.Min(Count * 0.25f, 1);
        }
    }
}
