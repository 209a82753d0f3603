/*
 * Shows one task with a tick, and plays a pulse and a sound when it completes. The component
 * switches itself off once nothing moves, and the completion event of the mission switches it on
 * again. That works because the subscription lasts until the row is bound to another task or
 * destroyed, not just while it is enabled.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>The row of one task of a mission. A light runs over it when the task is completed.</summary>
public sealed class UIMissionsTaskItem : UIMissionsItemBase, IUIItem<MissionTaskInstance>, UIToolTip.IToolTipTarget
{
    private const float PulseDuration = 0.3f;

    /// <summary>The text "Name".</summary>
    public DynamicText DynamicText = new();

    public Toggle? IsComplete;
    public Image? CompletePulse;
    public AudioClipBundle? Sound_Complete;

    private TimedEvent _complete;

    public MissionTaskInstance Item { get; private set; }

    public void Initialise(MissionTaskInstance item)
    {
        Bind(item);
        if (item.IsValid)
            DynamicText.SetDynamic("Name", item.Display.Name);
        DynamicText.Push();
        SceneObject.Active = true;
        Enabled = true;
        UpdateTick();
    }

    public UIToolTip.ToolTipData GetToolTipData() => Item.IsValid ? Item.Instance.GetToolTipData() : default;

    protected override void OnDestroy() => Bind(default);

    protected override void OnAfterFrame()
    {
        if (!Item.IsValid)
        {
            SceneObject.Active = false;
            return;
        }
        UpdatePopIn();
        // Without a completion the value is 1, which leaves the pulse transparent. After 0.15 of
        // 0.3 seconds it is 0.5: half the opacity, and a right anchor at 0.25.
        var time = _complete.IsSet ? Scalar.Clamp01(_complete.TimeSinceEvent / PulseDuration) : 1;
        if (CompletePulse is not null)
        {
            CompletePulse.Color = CompletePulse.Color.WithAlpha(1 - time);
            CompletePulse.RectTransform.AnchorMax = CompletePulse.RectTransform.AnchorMax with { X = time * time };
        }
        // Stopping while the row still grows would freeze it at a partial scale.
        if (time >= 1 && !IsPoppingIn)
            Enabled = false;
    }

    /// <summary>
    /// The old subscription must end before the item is replaced, or a reused row would still react
    /// to its former mission.
    /// </summary>
    private void Bind(MissionTaskInstance item)
    {
        if (Item.IsValid)
            Item.Instance.OnTaskCompleted -= FollowTask;
        Item = item;
        if (item.IsValid)
            item.Instance.OnTaskCompleted += FollowTask;
    }

    private void FollowTask(MissionTaskInstance task, bool isComplete)
    {
        // The event comes from the mission and may concern another task, so the tick is refreshed
        // before the filter.
        UpdateTick();
        if (!isComplete || task != Item || !SceneObject.IsLive)
            return;
        _complete.Set();
        Enabled = true;
        Sound_Complete.PlayOrNull();
    }

    /// <summary>
    /// A complete mission ticks all its rows, even those whose own task is not complete.
    /// </summary>
    private void UpdateTick() => IsComplete?.SetWithoutEvent(Item.IsValid && (Item.Instance.GetIsComplete() || Item.IsComplete));
}
