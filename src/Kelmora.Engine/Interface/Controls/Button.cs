namespace Kelmora.Engine.Interface;

/// <summary>Does something when it is clicked.</summary>
public class Button : Control, IPointerClickHandler
{
    [field: Authored]
    public event Action? Clicked;

    /// <summary>A press so soon after the last one is the other half of a double click, and does nothing. 0: each one counts.</summary>
    public float DoubleClickSeconds;

    private double _lastPress = double.MinValue;

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (!pointer.OperatesControls || Clock.UnscaledNow - _lastPress < DoubleClickSeconds)
            return;
        _lastPress = Clock.UnscaledNow;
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
