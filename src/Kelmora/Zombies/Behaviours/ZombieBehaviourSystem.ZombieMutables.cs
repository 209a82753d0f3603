using Kelmora.Mathematics;

namespace Kelmora.Zombies;

public abstract partial class ZombieBehaviourSystem
{
    /// <summary>The changes that a behaviour wants for its zombies. They are made when its pass over them has ended.</summary>
    public sealed class ZombieMutables
    {
        private const int Capacity = 32;

        public readonly MovedZombiesData MovedData = new();

        /// <summary>The behaviours that zombies are to get, in the order of the requests.</summary>
        public NativeList<Wish> ChangedBehaviours;

        /// <summary>The targets that zombies are to get, in the order of the requests.</summary>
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

        /// <summary>Asks for a new behaviour. The first request for a zombie counts.</summary>
        public void SetBehaviour(int index, int behaviourId)
        {
            if (_changed.Add(index))
                ChangedBehaviours.Add(new Wish(index, behaviourId));
        }

        /// <summary>Asks for a new target. The last request for a zombie counts.</summary>
        public void SetTarget(int index, int targetIndex) => TargetedZombies.Add(new Wish(index, targetIndex));

        internal void ClearBehaviours()
        {
            foreach (var wish in ChangedBehaviours)
                _changed.Remove(wish.Index);
            ChangedBehaviours.Clear();
        }

        /// <summary>The zombies that have moved, each once.</summary>
        public sealed class MovedZombiesData
        {
            private readonly ZombieSet _marked = new();
            private NativeList<Move> _moves = new(Capacity);

            /// <summary>The map that is told of each new position at once, so that neighbours see each other where they are.</summary>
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
