namespace Kelmora.Engine.Interface;

/// <summary>Does something when it is clicked.</summary>
public class Button : Control, IPointerClickHandler
{
    [field: Authored]
    public event Action? Clicked;

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (!pointer.OperatesControls)
            return;
        RefuseIfOff();
        Click();
    }

    /// <summary>Clicks by code; nothing happens while it does not answer.</summary>
    public void Click()
    {
        if (IsLive && IsInteractable)
            Clicked?.Invoke();
    }
}
