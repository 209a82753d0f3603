using Silk.NET.OpenGL;

namespace Kelmora.Engine.Graphics;

// A driver in software frees the fence of a pass as soon as its threads have counted it up, though the last of them still has to
// unlock it. Holding the fences of the latest passes here keeps that memory alive until all threads are done with it.
internal partial class GlDevice
{
    /// <summary>More passes than the driver works on at once.</summary>
    private const int HeldPasses = 64;

    private readonly nint[] _heldFences = new nint[HeldPasses];
    private readonly bool _isSoftware;
    private uint _passCount;
    private bool _hasDrawn;

    /// <summary>
    /// Holds the fence of what was drawn since the last call. To be called before anything else ends that pass: another target,
    /// reading what was drawn, or a change of a texture or buffer, which the driver may still be reading.
    /// </summary>
    public void EndPass()
    {
        if (!_hasDrawn || !_isSoftware)
            return;
        _hasDrawn = false;
        ref var held = ref _heldFences[_passCount++ % HeldPasses];
        if (held != 0)
            Gl.DeleteSync(held);
        held = Gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
    }
}
