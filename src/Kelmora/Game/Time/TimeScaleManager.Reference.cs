using Kelmora.Foundation;

namespace Kelmora;

public sealed partial class TimeScaleManager
{
    /// <summary>A request to change the speed of the game. Its times are in unscaled seconds.</summary>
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

    /// <summary>Refers to a request. Disposing it ends the request at once.</summary>
    public struct Reference : IReferencedById, IDisposable
    {
        public static readonly Reference None;

        public TimeScaleManager? P;

        public int IdData { get; set; }

        public readonly bool IsValid => P is not null;

        /// <summary>The request, or an empty one when it has been removed.</summary>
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
