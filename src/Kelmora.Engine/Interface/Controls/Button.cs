namespace Kelmora.Engine.Interface;

/// <summary>Does something when it is clicked.</summary>
public class Button : Control, IPointerClickHandler
{
    [field: Authored]
    public event Action? Clicked;

    /// <summary>Somebody presses it although it is switched off.</summary>
    [field: Authored]
    public event Action? Refused;

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.PointerId < -1)
            return;
        if (!Interactable)
            Refused?.Invoke();
        Click();
    }

    /// <summary>Clicks by code; nothing happens while it does not answer.</summary>
    public void Click()
    {
        if (IsLive && IsInteractable)
            Clicked?.Invoke();
    }
}
