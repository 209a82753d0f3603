namespace Kelmora.Persistence;

/// <summary>Saves in the cloud. Nobody is signed in, so every slot is empty and keeps nothing.</summary>
public sealed class PersistenceAdapterGPG : PersistenceAdapter
{
    public static PersistenceAdapterGPG Instance { get; } = new();

    public override GameSave CreateInstance(string key) => new EmptySlot();
    public override ListAwaiter GetSaves() => default;
    public override GameMeta TryGetMeta(string key) => default;

    private sealed class EmptySlot : GameSave
    {
        public override string? GetReadData() => null;
        public override GameMeta ReadMeta() => default;
        public override bool GetWriteResult() => false;
    }
}
