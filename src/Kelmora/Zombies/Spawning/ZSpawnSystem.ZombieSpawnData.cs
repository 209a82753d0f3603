using Kelmora.Mathematics;

namespace Kelmora.Zombies;

public partial class ZSpawnSystem
{
    /// <summary>The spawners, and which of them created which zombie.</summary>
    public sealed class ZombieSpawnData
    {
        /// <summary>The kinds by their index, one run for each spawner.</summary>
        public NativeSparseArray<int> Templates = new(32);

        private readonly List<int> _activeSpanwners = [];
        private NativeSparseArray<Spawner> _spawners = new(32);
        private NativeList<SpawnInstance> _zombieSpawnerRegister = new(1024);

        /// <summary>The spawners that are below capacity and create zombies by themselves, in the order in which they became so.</summary>
        public IReadOnlyList<int> ActiveSpanwners => _activeSpanwners;

        public bool IsCreated => _spawners.IsCreated;

        /// <summary>The spawner of each zombie, by record index.</summary>
        public ReadOnlySpan<SpawnInstance> Register => _zombieSpawnerRegister.AsSpan();

        public Spawner this[int id]
        {
            get => _spawners[id];
            set
            {
                var wasActive = _spawners[id].IsActive;
                _spawners[id] = value;
                if (value.IsActive == wasActive)
                    return;
                if (wasActive)
                    _activeSpanwners.Remove(id);
                else
                    _activeSpanwners.Add(id);
            }
        }

        public int Create()
        {
            var id = _spawners.Allocate();
            // The capacity is 0, so the spawner creates nothing until it is configured.
            _spawners[id] = new Spawner { Id = id };
            return id;
        }

        public void Free(int id)
        {
            var spawner = _spawners[id];
            foreach (ref var instance in _zombieSpawnerRegister)
                if (instance.SpawnerId == id)
                    instance = SpawnInstance.Invalid;
            if (spawner.TemplateIds.length > 0)
                Templates.Return(ref spawner.TemplateIds);
            this[id] = new Spawner { Id = id };
            _spawners.Return(id, 1, false);
        }

        public SpawnInstance GetInstance(int index) =>
            index < _zombieSpawnerRegister.Length ? _zombieSpawnerRegister[index] : SpawnInstance.Invalid;

        public void SetInstance(int index, SpawnInstance instance)
        {
            while (_zombieSpawnerRegister.Length <= index)
                _zombieSpawnerRegister.Add(SpawnInstance.Invalid);
            _zombieSpawnerRegister[index] = instance;
        }

        public void Dispose()
        {
            Templates.Dispose();
            _spawners.Dispose();
            _zombieSpawnerRegister.Dispose();
            _activeSpanwners.Clear();
        }
    }
}
