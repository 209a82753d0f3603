using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>
/// The bar with the buttons of the base in view, one for each building. While the player drags a turret, buttons for the turret
/// are shown instead.
/// </summary>
public partial class UIBarButtons : UIPlayComponent
{
    private const float LongDrag = 1;

    public Image? Background;

    /// <summary>The row for a base. The children of each row are its buttons, from left to right.</summary>
    public SceneObject? BaseButtons;
    public SceneObject? TurretButtons;

    /// <summary>The layouts of the bar, "Normal" and "Collapsed".</summary>
    public UILayoutCapture? Layout;

    /// <summary>Tints the selected button, by as much as the alpha of this colour.</summary>
    public Color SelectedColorOverride;

    private readonly List<UISegFeatureButton> _baseItems = [];
    private readonly List<UISegFeatureButton> _turretItems = [];
    private bool _isUpdating;
    private bool _isInstant;
    private TimedEvent _collapse;
    private TimedEvent<BarModes> _barMode;
    private TimedEvent<object> _target;
    private float _layoutOpacity = 1;

    public enum BarModes
    {
        None = 0,
        Base = 1,
        Turret = 2,
    }

    public bool IsCollapsed => _collapse.IsSet;
    public float TimeSinceCollapse => _collapse.TimeSinceEvent;
    public BarModes BarMode => _barMode.Value;

    /// <summary>The base in view, or the turret that the player drags.</summary>
    public object? Target => _target.Value;

    public float LabelOpacity => MathF.Abs(_layoutOpacity);

    /// <summary>Sets whether the buttons are small and have no names, as they are above an open panel.</summary>
    public virtual void SetCollapsed(bool newCollapsed)
    {
        if (_collapse.SetChecked(newCollapsed))
            _isUpdating = true;
    }

    /// <summary>The index of an entity's button; -1 when it has none.</summary>
    public virtual int GetBaseTab(Component? entity)
    {
        for (var i = 0; i < _baseItems.Count; i++)
            if (_baseItems[i] is UISegBuildingButton button && button.GetAppliesTo(entity) is not null)
                return i;
        return -1;
    }

    protected override void OnCreate()
    {
        Collect(BaseButtons, _baseItems);
        Collect(TurretButtons, _turretItems);
        _isUpdating = true;
    }

    protected override void OnEnable()
    {
        _barMode.Clear();
    }

    protected override void OnAfterFrame()
    {
        var isChanged = ChooseMode();
        if (isChanged || _isUpdating)
            Arrange(isChanged);
    }

    private void Collect(SceneObject? row, List<UISegFeatureButton> items)
    {
        if (row is null)
            return;
        foreach (var child in row.Transform)
            if (child.SceneObject.Get<UISegFeatureButton>() is { } button)
                items.Add(button);
        foreach (var button in items)
            button.Initialise(this);
    }

    /// <summary>Chooses which row is shown. True when the rows have to move.</summary>
    private bool ChooseMode()
    {
        object? wanted = PlayUI?.ActiveSegment;
        var mode = wanted is BaseSegment segment && segment.GetLevelConfiguration() is not { DisableButtons: true } ? BarModes.Base : BarModes.None;
        if (TurretButtons is not null && FindCarriedTurret() is { } turret)
            (mode, wanted) = (BarModes.Turret, turret);

        var wasSet = _barMode.IsSet;
        var isModeNew = !wasSet || mode != _barMode.Value;
        var isTargetNew = !ReferenceEquals(wanted, _target.Value);
        if (!isModeNew && !isTargetNew)
            return false;
        if (isModeNew)
            _barMode.Set(mode);
        if (isTargetNew)
            _target.Set(wanted);
        if (!wasSet)
        {
            // Buttons that are there when the bar appears are not animated.
            _isInstant = true;
            _barMode.SetEventTime(0);
            _target.SetEventTime(0);
        }
        return true;
    }

    private ETurret? FindCarriedTurret()
    {
        ETurret? found = null;
        if (PlayUI?.GameDispatcher?.EntityDrag is not { } hands)
            return null;
        for (var i = 0; i < hands.Instances.Count; i++)
            if (hands.Instances[i] is { Entity: ETurret turret } drag && turret.IsAlive() && drag.Performance.TimeSinceDown > LongDrag)
                found = turret;
        return found;
    }
}
