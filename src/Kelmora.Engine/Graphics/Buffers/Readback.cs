using System.Runtime.InteropServices;

namespace Kelmora.Engine.Graphics;

/// <summary>
/// Data that is being read back from the graphics card. Check <see cref="IsDone"/> each frame instead of waiting for
/// it.
/// </summary>
public abstract class Readback
{
    protected byte[]? Bytes { get; set; }

    /// <summary>True when the data has arrived or the reading has failed.</summary>
    public bool IsDone
    {
        get
        {
            if (Bytes is null && !HasFailed)
                Poll();
            return Bytes is not null || HasFailed;
        }
    }

    /// <summary>True when the device can't read back data, or has lost it.</summary>
    public bool HasFailed { get; protected set; }

    /// <summary>The data that was read; empty until it has arrived.</summary>
    public ReadOnlySpan<T> Data<T>() where T : unmanaged => MemoryMarshal.Cast<byte, T>(Bytes);

    /// <summary>
    /// Reads the same data again, once it is done. The memory is reused, so this suits repeated reading.
    /// </summary>
    public abstract void Repeat();

    /// <summary>Blocks the program until the data has arrived, for tools and tests.</summary>
    public abstract void Wait();

    protected abstract void Poll();

    /// <summary>The result of reading from a device that has no data.</summary>
    internal sealed class Failed : Readback
    {
        public Failed() => HasFailed = true;
        public override void Repeat() { }
        public override void Wait() { }
        protected override void Poll() { }
    }
}
