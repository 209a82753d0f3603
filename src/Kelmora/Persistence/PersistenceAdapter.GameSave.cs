using System.Runtime.CompilerServices;

namespace Kelmora.Persistence;

public abstract partial class PersistenceAdapter
{
    /// <summary>One slot of a store. Reads and writes may take a while, so both are awaited.</summary>
    public abstract class GameSave
    {
        public virtual ReadAwaiter ReadData() => new(this);

        public abstract GameMeta ReadMeta();

        /// <summary>No data deletes the record.</summary>
        public virtual WriteAwaiter WriteData(string? data, GameMeta meta) => new(this);

        /// <summary>What was read; none when the slot is empty.</summary>
        public abstract string? GetReadData();

        public virtual bool GetReadStatus() => true;
        public virtual void RegisterReadCallback(Action continuation) => throw new NotImplementedException();
        public virtual bool GetWriteStatus() => true;
        public virtual void RegisterWriteCallback(Action continuation) => throw new NotImplementedException();

        /// <summary>Whether the last read, now over, got an answer: without one, no data does not mean an empty slot.</summary>
        public virtual bool GetReadResult() => GetReadStatus();

        /// <summary>Whether the last write, now over, was kept.</summary>
        public virtual bool GetWriteResult() => GetWriteStatus();

        /// <summary>Awaited, gives the payload read.</summary>
        public readonly record struct ReadAwaiter(GameSave Instance) : INotifyCompletion
        {
            public bool IsCompleted => Instance.GetReadStatus();
            public ReadAwaiter GetAwaiter() => this;
            public string? GetResult() => Instance.GetReadData();
            public void OnCompleted(Action continuation) => Instance.RegisterReadCallback(continuation);
        }

        /// <summary>Awaited, tells whether the write was kept.</summary>
        public readonly record struct WriteAwaiter(GameSave? Instance) : INotifyCompletion
        {
            public bool IsCompleted => Instance is null || Instance.GetWriteStatus();
            public WriteAwaiter GetAwaiter() => this;
            public bool GetResult() => Instance is not null && Instance.GetWriteResult();
            public void OnCompleted(Action continuation) => Instance!.RegisterWriteCallback(continuation);
        }
    }
}
