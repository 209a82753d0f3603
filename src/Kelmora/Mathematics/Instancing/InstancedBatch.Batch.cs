namespace Kelmora.Mathematics;

partial class InstancedBatch<InstanceT>
{
    /// <summary>The instances of one template.</summary>
    public class Batch(SceneObject? prefab, ModelData? meshData)
    {
        public readonly SceneObject? Prefab = prefab;
        public readonly ModelData? MeshData = meshData;

        /// <summary>Slots: never removed, only used again.</summary>
        public readonly List<InstanceT> Instances = [];

        /// <summary>Ends an instance now and clears the handle.</summary>
        public void RemoveInstance(ref Reference reference)
        {
            InstanceT instance = Instances[reference.Index];
            instance.EndTime = Clock.Time;
            Instances[reference.Index] = instance;
            reference = default;
        }
    }

    /// <summary>The handle of an instance.</summary>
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
                InstanceT instance = Instance;
                instance.Position = value;
                Batch!.Instances[Index] = instance;
            }
        }

        /// <summary>Ends the instance; harmless when already done.</summary>
        public void Dispose()
        {
            if (IsValid)
                Batch.RemoveInstance(ref this);
        }
    }
}
