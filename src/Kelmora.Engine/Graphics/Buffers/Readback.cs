using System.Runtime.InteropServices;

namespace Kelmora.Engine.Graphics;

/// <summary>Bytes on their way back from the card. Ask each frame; nobody waits for them.</summary>
public abstract class Readback
{
    protected byte[]? Bytes { get; set; }

    /// <summary>Arrived, or failed.</summary>
    public bool IsDone
    {
        get
        {
            if (Bytes is null && !HasFailed)
                Poll();
            return Bytes is not null || HasFailed;
        }
    }

    /// <summary>The device cannot read back, or lost the data.</summary>
    public bool HasFailed { get; protected set; }

    /// <summary>What arrived; empty until it is done.</summary>
    public ReadOnlySpan<T> Data<T>() where T : unmanaged => MemoryMarshal.Cast<byte, T>(Bytes);

    /// <summary>Asks the same anew, once it is done. For whoever asks often: it keeps its memory.</summary>
    public abstract void Repeat();

    /// <summary>Stands still until it is done, for tools and tests.</summary>
    public abstract void Wait();

    protected abstract void Poll();

    /// <summary>What a device gives that has nothing to read.</summary>
    internal sealed class Failed : Readback
    {
        public Failed() => HasFailed = true;
        public override void Repeat() { }
        public override void Wait() { }
        protected override void Poll() { }
    }
}
