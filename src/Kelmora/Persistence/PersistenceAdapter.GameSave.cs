using System.Runtime.CompilerServices;

namespace Kelmora.Persistence;

public abstract partial class PersistenceAdapter
{
    /// <summary>A slot that holds one save. Reading and writing can take a while, so both are awaited.</summary>
    public abstract class GameSave
    {
        public virtual ReadAwaiter ReadData() => new(this);

        public abstract GameMeta ReadMeta();

        /// <summary>Writes a save into the slot. Null deletes what is there.</summary>
        public virtual WriteAwaiter WriteData(string? data, GameMeta meta) => new(this);

        /// <summary>The save that was last read; null when the slot is empty.</summary>
        public abstract string? GetReadData();

        public virtual bool GetReadStatus() => true;
        public virtual void RegisterReadCallback(Action continuation) => throw new NotImplementedException();
        public virtual bool GetWriteStatus() => true;
        public virtual void RegisterWriteCallback(Action continuation) => throw new NotImplementedException();

        /// <summary>
        /// Whether the last read was successful. If it wasn't, missing data doesn't mean that the slot is empty.
        /// </summary>
        public virtual bool GetReadResult() => GetReadStatus();

        /// <summary>Whether the last write was successful.</summary>
        public virtual bool GetWriteResult() => GetWriteStatus();

        /// <summary>Awaits the end of a read, and gives the save.</summary>
        public readonly record struct ReadAwaiter(GameSave Instance) : INotifyCompletion
        {
            public bool IsCompleted => Instance.GetReadStatus();
            public ReadAwaiter GetAwaiter() => this;
            public string? GetResult() => Instance.GetReadData();
            public void OnCompleted(Action continuation) => Instance.RegisterReadCallback(continuation);
        }

        /// <summary>Awaits the end of a write, and gives whether it was successful.</summary>
        public readonly record struct WriteAwaiter(GameSave? Instance) : INotifyCompletion
        {
            public bool IsCompleted => Instance is null || Instance.GetWriteStatus();
            public WriteAwaiter GetAwaiter() => this;
            public bool GetResult() => Instance is not null && Instance.GetWriteResult();
            public void OnCompleted(Action continuation) => Instance!.RegisterWriteCallback(continuation);
        }
    }
}
