namespace Kelmora.Zombies;

// Which zombies have moved since the map was last told.
public sealed partial class ZSystem
{
    /// <summary>
    /// Takes over the moves of a behaviour and raises the event. If a zombie moved several times, its earliest position counts.
    /// </summary>
    public void NotifyMovedZombies(ZombieBehaviourSystem.ZombieMutables.MovedZombiesData moved)
    {
        if (moved.Count == 0)
            return;
        foreach (var move in moved.Moves)
            _movedZombies.PreMoveZombie(move.Index, move.Previous);
        CommitMovedZombies();
    }

    public void CommitMovedZombies()
    {
        if (_movedZombies.Count == 0)
            return;
        try { OnZombiesMoved?.Invoke(new MovedZombies(this, _movedZombies)); }
        finally { _movedZombies.Clear(); }
    }

    /// <summary>The zombies that have moved, from where to where.</summary>
    public readonly struct MovedZombies(ZSystem zombies, ZombieBehaviourSystem.ZombieMutables.MovedZombiesData moved)
    {
        public ReadOnlySpan<ZombieBehaviourSystem.ZombieMutables.Move> Moves => moved.Moves;

        public NativeArray<int> GetZombieIds()
        {
            var ids = new NativeArray<int>(moved.Count);
            for (var i = 0; i < ids.Length; i++)
                ids[i] = moved.Moves[i].Index;
            return ids;
        }

        public Vector3 GetPreviousPosition(int index)
        {
            foreach (var move in moved.Moves)
                if (move.Index == index)
                    return move.Previous;
            return GetCurrentPosition(index);
        }

        public Vector3 GetCurrentPosition(int index) => zombies.Zombies[index].Position;
    }
}
