namespace Kelmora.Persistence;

/// <summary>Saves in the cloud. Nobody is signed in, so no slot answers and none keeps anything.</summary>
[StandIn]
public sealed class PersistenceAdapterGPG : PersistenceAdapter
{
    public static PersistenceAdapterGPG Instance { get; } = new();

    public override GameSave CreateInstance(string key) => new SilentSlot();
    public override ListAwaiter GetSaves() => default;
    public override GameMeta TryGetMeta(string key) => default;

    private sealed class SilentSlot : GameSave
    {
        public override string? GetReadData() => null;
        public override GameMeta ReadMeta() => default;
        public override bool GetReadResult() => false;
        public override bool GetWriteResult() => false;
    }
}
