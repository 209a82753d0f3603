namespace Kelmora.Engine.Devices;

/// <summary>
/// The keys of a keyboard, or the buttons of a mouse: which are held, and which changed in this frame.
/// </summary>
internal sealed class Switches(int count)
{
    private readonly bool[] _held = new bool[count];
    private readonly bool[] _wentDown = new bool[count];
    private readonly bool[] _wentUp = new bool[count];

    public int HeldCount { get; private set; }
    public bool AnyWentDown { get; private set; }
    public bool AnyChanged { get; private set; }

    public bool IsHeld(int index) => (uint)index < (uint)_held.Length && _held[index];
    public bool WentDown(int index) => (uint)index < (uint)_held.Length && _wentDown[index];
    public bool WentUp(int index) => (uint)index < (uint)_held.Length && _wentUp[index];

    public void BeginFrame()
    {
        if (!AnyChanged)
            return;
        Array.Clear(_wentDown);
        Array.Clear(_wentUp);
        AnyWentDown = AnyChanged = false;
    }

    /// <summary>
    /// Sets whether a key is held. Returns false, and changes nothing, when the key has already changed in this frame.
    /// </summary>
    public bool TrySet(int index, bool held)
    {
        if ((uint)index >= (uint)_held.Length || _held[index] == held)
            return true;
        if (_wentDown[index] || _wentUp[index])
            return false;
        _held[index] = held;
        (held ? _wentDown : _wentUp)[index] = true;
        HeldCount += held ? 1 : -1;
        AnyWentDown |= held;
        AnyChanged = true;
        return true;
    }

    /// <summary>Makes <see cref="WentDown"/> false for a key for the rest of the frame.</summary>
    public void Forget(int index)
    {
        if ((uint)index < (uint)_wentDown.Length)
            _wentDown[index] = false;
    }

    public void ReleaseAll()
    {
        for (var i = 0; HeldCount > 0 && i < _held.Length; i++)
            TrySet(i, false);
    }
}
