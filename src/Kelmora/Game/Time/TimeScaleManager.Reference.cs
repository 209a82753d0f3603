using Kelmora.Foundation;

namespace Kelmora;

public sealed partial class TimeScaleManager
{
    /// <summary>One request, in unscaled seconds.</summary>
    public struct Modifier : IReferencableById
    {
        public short Id;
        public float BeginTime;
        public float EndTime;
        public float InDur;
        public float OutDur;
        public float TimeFactor;

        readonly short IReferencableById.Id => Id;
    }

    /// <summary>The hold on one request; dispose to end it at once.</summary>
    public struct Reference : IReferencedById, IDisposable
    {
        public static readonly Reference None;

        public TimeScaleManager? P;

        public int IdData { get; set; }

        public readonly bool IsValid => P is not null;

        /// <summary>An empty one when the request is no longer there.</summary>
        public Modifier Get() => P!.Require<Modifier, Reference>(ref this);

        public void Set(Modifier modifier)
        {
            if (P is not { } owner)
                return;
            var index = owner.RequireIndex<Modifier, Reference>(ref this);
            if (index >= 0)
                owner._modifiers[index] = modifier;
        }

        public void End(float delay) => P!.EndTimeModifier(ref this, delay);

        public void Dispose()
        {
            if (P is not { } owner)
                return;
            var index = owner.RequireIndex<Modifier, Reference>(ref this);
            if (index >= 0)
                owner._modifiers.RemoveAt(index);
            this = None;
        }
    }
}
