/*
 * Moves the bar between its normal and collapsed layouts, and grows or shrinks the two rows of
 * buttons when the mode changes. Arrange runs while _isUpdating is set or the mode or target has
 * changed; it clears the flag and sets it again as long as something still moves. The times come
 * from the events that the rest of the class records.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Menus;

// Animates the rows of buttons.
public partial class UIBarButtons
{
    private const float CollapseDuration = 0.15f;
    private const float LabelDuration = 0.075f;
    private const float RowDuration = 0.3f;
    private const float RowDelay = 0.2f;
    private const float Stagger = 0.03f;
    private const float BackgroundDuration = 1;

    private void Arrange(bool isChanged)
    {
        _isUpdating = false;
        // A panel may have been closed while the bar was hidden, so the bar is arranged at once when it appears.
        if (_isInstant || TimeSinceCollapse <= Clock.FrameTime + CollapseDuration)
        {
            // The condition allows one frame more than the duration, so that the step which passes
            // the end is still drawn.
            Collapse();
            _isUpdating = true;
        }
        // The compound assignment calls UpdateRow even when the flag is already true, so both rows
        // move in the same frame.
        _isUpdating |= !UpdateRow(BaseButtons, _baseItems, BarModes.Base, isChanged);
        _isUpdating |= !UpdateRow(TurretButtons, _turretItems, BarModes.Turret, isChanged);
        _isInstant = false;
        if (Background is not null)
            Background.Enabled = BarMode != BarModes.Base || _target.TimeSinceEvent < BackgroundDuration;
    }

    private void Collapse()
    {
        var time = TimeSinceCollapse;
        Layout?.Apply(IsCollapsed ? "Collapsed" : "Normal", Easing.StatefulPowerInOut(time, Clock.FrameTime, CollapseDuration, 4));
        // When the bar collapses, the names fade at once. When it expands they wait 0.075 s, and
        // so end together with the layout at 0.15 s.
        var labelTime = IsCollapsed ? time : time - LabelDuration;
        if (labelTime >= 0)
            _layoutOpacity += ((IsCollapsed ? 0 : 1) - _layoutOpacity) * Scalar.Clamp01(Easing.StatefulPowerInOut(labelTime, Clock.FrameTime, LabelDuration));
        Refresh(_baseItems);
        Refresh(_turretItems);
    }

    /// <summary>Updates the buttons, and lets their rows place them again.</summary>
    private static void Refresh(List<UISegFeatureButton> items)
    {
        foreach (var button in items)
        {
            button.Enabled = true;
            Layouts.MarkAbove(button.Transform);
        }
    }

    /// <summary>Animates the buttons of a row. True when all of them are at rest.</summary>
    private bool UpdateRow(SceneObject? row, List<UISegFeatureButton> items, BarModes mode, bool isChanged)
    {
        if (row is null)
            return true;
        var isShown = mode == BarMode;
        var isFinished = true;
        for (var i = 0; i < items.Count; i++)
        {
            var button = items[i];
            // A row that appears waits for the old one to shrink, and its buttons follow one
            // another: the third (i = 2) starts after 0.2 + 0.06 = 0.26 s and rests at 0.56 s.
            var time = _isInstant ? RowDuration : _barMode.TimeSinceEvent - (isShown ? RowDelay : 0) - Stagger * i;
            var share = time < 0 ? 0 : Scalar.Clamp01(Easing.StatefulPowerInOut(time, Clock.FrameTime, RowDuration));
            var scale = button.Transform.LocalScale.X;
            // The share applies to the distance still left, so a change of mode halfway goes on
            // from the present size.
            button.Transform.LocalScale = new(scale + ((isShown ? 1 : 0) - scale) * share);
            if (isChanged)
                button.UpdateTarget(Target);
            isFinished &= time >= RowDuration;
        }
        // A hidden row stays active until its last button has shrunk.
        row.Active = !isFinished || isShown;
        return isFinished;
    }
}
