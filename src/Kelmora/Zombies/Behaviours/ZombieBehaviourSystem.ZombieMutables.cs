using Kelmora.Mathematics;

namespace Kelmora.Zombies;

public abstract partial class ZombieBehaviourSystem
{
    /// <summary>What a behaviour's pass over its zombies wants changed. Nothing of it happens before the pass is over.</summary>
    public sealed class ZombieMutables
    {
        private const int Capacity = 32;

        public readonly MovedZombiesData MovedData = new();

        /// <summary>In the order in which they were asked for.</summary>
        public NativeList<Wish> ChangedBehaviours;

        /// <inheritdoc cref="ChangedBehaviours"/>
        public NativeList<Wish> TargetedZombies;

        private readonly ZombieSet _changed = new();

        /// <param name="Value">A behaviour id or a target index.</param>
        public readonly record struct Wish(int Index, int Value);

        /// <param name="Previous">Where the zombie was before its first move.</param>
        public readonly record struct Move(int Index, Vector3 Previous);

        public static implicit operator MovedZombiesData(ZombieMutables mutables) => mutables.MovedData;

        public void Allocate()
        {
            ChangedBehaviours.Allocate(Capacity);
            TargetedZombies.Allocate(Capacity);
        }

        public void Dispose()
        {
            ChangedBehaviours.SafeDispose();
            TargetedZombies.SafeDispose();
        }

        /// <summary>The first wish for a zombie counts.</summary>
        public void SetBehaviour(int index, int behaviourId)
        {
            if (_changed.Add(index))
                ChangedBehaviours.Add(new Wish(index, behaviourId));
        }

        /// <summary>The last wish for a zombie counts.</summary>
        public void SetTarget(int index, int targetIndex) => TargetedZombies.Add(new Wish(index, targetIndex));

        internal void ClearBehaviours()
        {
            foreach (var wish in ChangedBehaviours)
                _changed.Remove(wish.Index);
            ChangedBehaviours.Clear();
        }

        /// <summary>Who moved, each once.</summary>
        public sealed class MovedZombiesData
        {
            private readonly ZombieSet _marked = new();
            private NativeList<Move> _moves = new(Capacity);

            /// <summary>Hears of each new position at once, so that neighbours see each other where they are.</summary>
            public ZMapSystem.ZombiesMapData? Map;

            public int Count => _moves.Length;
            public ReadOnlySpan<Move> Moves => _moves.AsSpan();

            public void PreMoveZombie(int index, in ZombieData zombie) => PreMoveZombie(index, zombie.Position);

            public void PreMoveZombie(int index, Vector3 previous)
            {
                if (_marked.Add(index))
                    _moves.Add(new Move(index, previous));
            }

            public void Clear()
            {
                foreach (var move in _moves)
                    _marked.Remove(move.Index);
                _moves.Clear();
            }
        }
    }
}
