namespace Kelmora.Engine.Interface;

/// <summary>A control that raises an event when it is clicked.</summary>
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

    /// <summary>Clicks the button by code. Does nothing while the button is switched off.</summary>
    public void Click()
    {
        if (IsLive && IsInteractable)
            Clicked?.Invoke();
    }
}
