namespace Kelmora.Engine.Interface;

/// <summary>On or off; a click changes it.</summary>
public class Toggle : Control, IPointerClickHandler
{
    /// <summary>Seen while it is on.</summary>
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

    /// <summary>False when it was so already.</summary>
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
