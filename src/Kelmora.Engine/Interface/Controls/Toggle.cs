namespace Kelmora.Engine.Interface;

/// <summary>A control that is switched on and off by clicks.</summary>
public class Toggle : Control, IPointerClickHandler
{
    /// <summary>An object that is shown while the toggle is on.</summary>
    [Authored]
    public SceneObject? Mark
    {
        get;
        set
        {
            field = value;
            ShowMark();
        }
    }

    [Authored] private bool _isOn;

    [field: Authored]
    public event Action<bool>? Changed;

    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (SetWithoutEvent(value))
                Changed?.Invoke(value);
        }
    }

    /// <summary>
    /// Switches the toggle without raising <see cref="Changed"/>. Returns false when it already was in that state.
    /// </summary>
    public bool SetWithoutEvent(bool isOn)
    {
        if (_isOn == isOn)
            return false;
        _isOn = isOn;
        ShowMark();
        return true;
    }

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (!pointer.OperatesControls)
            return;
        RefuseIfOff();
        if (IsInteractable)
            IsOn = !IsOn;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ShowMark();
    }

    private void ShowMark()
    {
        if (Mark is not null)
            Mark.Active = _isOn;
    }
}
