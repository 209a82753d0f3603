namespace Kelmora.Mathematics;

partial class InstancedBatch<InstanceT>
{
    /// <summary>The instances of one template.</summary>
    public class Batch(SceneObject? prefab, ModelData? meshData)
    {
        public readonly SceneObject? Prefab = prefab;
        public readonly ModelData? MeshData = meshData;

        /// <summary>The instances by slot. Slots are never removed, only used again.</summary>
        public readonly List<InstanceT> Instances = [];

        /// <summary>Ends an instance at the present time, and clears the caller's reference.</summary>
        public void RemoveInstance(ref Reference reference)
        {
            var instance = Instances[reference.Index];
            instance.EndTime = Clock.Time;
            Instances[reference.Index] = instance;
            reference = default;
        }
    }

    /// <summary>Refers to an instance by its batch and slot.</summary>
    public struct Reference(Batch? batch, int index) : IDisposable
    {
        public static readonly Reference Invalid = new(null, -1);

        public Batch? Batch = batch;
        public int Index = index;

        [MemberNotNullWhen(true, nameof(Batch))]
        public readonly bool IsValid => Batch is not null;

        public readonly InstanceT Instance
        {
            get => Batch!.Instances[Index];
            set => Batch!.Instances[Index] = value;
        }

        public readonly Vector3 Position
        {
            set
            {
                var instance = Instance;
                instance.Position = value;
                Batch!.Instances[Index] = instance;
            }
        }

        /// <summary>Ends the instance. Does nothing when that has been done already.</summary>
        public void Dispose()
        {
            if (IsValid)
                Batch.RemoveInstance(ref this);
        }
    }
}
