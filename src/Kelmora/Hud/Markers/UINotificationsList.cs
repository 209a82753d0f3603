using Kelmora.Bases;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>The list of bases and missions that need the player. Each row is shown only while that is so.</summary>
public sealed class UINotificationsList : UIPlayComponent
{
    /// <summary>
    /// Seconds in which the rows keep their places after the pointer has moved over them, so that a click hits the right row.
    /// </summary>
    private const float PressSeconds = 1.5f;

    public UINotificationItem? ItemTemplate;

    /// <summary>The template of a row for a supply drop, which shows the time left.</summary>
    public UINotificationItem_SupplyDrop? SupplyDropTemplate;

    /// <summary>The template of a row for the squad's mission.</summary>
    public UINotificationItem_Mission? MissionTemplate;

    public OverridesData BaseUnderAttack;
    public OverridesData MissionInstance;

    private UIItemBinding<object, UINotificationItem>? _items;
    private TimedEvent _pointerMoved;
    private Vector2 _pointer;

    /// <summary>The look of the rows for one kind of item.</summary>
    /// <param name="BGColor">The colour of the row; ignored while it is transparent.</param>
    /// <param name="Prefix">A text before the name, which says what happened.</param>
    public record struct OverridesData(Color BGColor, Sprite? Icon, string Prefix = "");

    public OverridesData GetOverridesFor(object item) => item switch
    {
        MissionInstanceV2 => MissionInstance,
        BaseSegment => BaseUnderAttack,
        _ => default,
    };

    public static bool ComputeShouldDisplayFor(BaseSegment segment) => UIBaseAlarm.ComputeShouldDisplayFor(segment);

    /// <summary>
    /// Whether the list shows the squad's mission: only in the view of a base, and not for the story, which the plate for the
    /// next step shows.
    /// </summary>
    internal static bool ComputeShouldDisplayFor(UIPlay hud, MissionInstanceV2 mission) =>
        hud.ViewMode == UIPlay.ViewModes.Base && mission is { ActiveSquad: not null, Mission.IsForcedMission: false };

    protected override void OnCreate()
    {
        if (ItemTemplate is not null)
            _items = new(ItemTemplate);
        SupplyDropTemplate?.SceneObject.Active = false;
        MissionTemplate?.SceneObject.Active = false;
    }

    protected override void OnFrame()
    {
        if (_items is null || !Pace.IsDue(this) || PlayUI is not { } hud || World is not { } world || IsAboutToBePressed())
            return;
        // The boss comes into view where the rows are, so they are hidden.
        if (hud.IsWatchingBeast)
        {
            _items.Clear(0);
            return;
        }
        var count = 0;
        if (world.BaseSegmentSystem is { ActiveSegments: var bases })
            for (var i = 0; i < bases.Count; i++)
                if (ComputeShouldDisplayFor(bases[i]) && !IsOnPlate(hud, bases[i]))
                    _items.RequireItemAt(count++, bases[i]);
        if (world.MissionSystemV2 is { ActiveMissions: var missions })
            for (var i = 0; i < missions.Count; i++)
                if (missions[i] is { } mission)
                    ShowMission(hud, _items, mission, ref count);
        _items.Clear(count);
    }

    /// <summary>Whether the alarm plate shows the same base already.</summary>
    private static bool IsOnPlate(UIPlay hud, BaseSegment segment) =>
        hud.BaseSegmentAlarm is { SceneObject.IsLive: true, Segment: var named } && ReferenceEquals(named, segment);

    private bool IsAboutToBePressed()
    {
        if (_pointer != InputState.MousePosition)
            _pointerMoved.Set();
        _pointer = InputState.MousePosition;
        return _pointerMoved.TimeSinceEvent < PressSeconds && PointerSystem.Current?.IsOver(SceneObject) == true;
    }

    private void ShowMission(UIPlay hud, UIItemBinding<object, UINotificationItem> list, MissionInstanceV2 mission, ref int count)
    {
        if (mission.Mission is MissionSupplyDrop && SupplyDropTemplate is not null)
        {
            list.RequireItemAt(count++, mission, SupplyDropTemplate);
            return;
        }
        if (ComputeShouldDisplayFor(hud, mission))
            list.RequireItemAt(count++, mission, MissionTemplate).SetNotifying(
                mission.IsAlerting || mission.GetStatus() == MissionInstanceV2.Statuses.Manual && !hud.GetIsViewing(mission.ActiveSquad!));
    }
}
