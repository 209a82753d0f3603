using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>Plays a click for every control and the back key, unless the action plays a sound of its own.</summary>
public sealed class ClickSounds : Component
{
    private const int NoClick = -1;

    private PointerSystem? _pointers;
    private int _soundsBefore = NoClick;

    protected override void OnFrame()
    {
        Follow(PointerSystem.Current);
        // Pages react to the back key later in the frame.
        if (InputState.WentDown(Key.Escape))
            Listen();
    }

    protected override void OnAfterFrame()
    {
        if (_soundsBefore != NoClick && AudioManager.Instance is { Sound_ButtonClick: { } click } audio && audio.CountPlays(click) == _soundsBefore)
            click.Play();
        _soundsBefore = NoClick;
    }

    protected override void OnDisable() => Follow(null);

    private void Follow(PointerSystem? pointers)
    {
        if (ReferenceEquals(pointers, _pointers))
            return;
        _pointers?.Clicked -= Notice;
        _pointers = pointers;
        _pointers?.Clicked += Notice;
    }

    private void Notice(Control control) => Listen();

    private void Listen() =>
        _soundsBefore = AudioManager.Instance is { Sound_ButtonClick: { } click } audio ? audio.CountPlays(click) : NoClick;
}
