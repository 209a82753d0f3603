/*
 * Rebuilds the set of icons in every frame from the present state of the world. UpdateIcons walks
 * through journals, vehicles, bases, missions and soldiers, and AddIcon places each object on the
 * image, skips it if it falls outside, and otherwise takes the next icon from _icons. The shared
 * index counts the icons in use, and those left over are cleared at the end. OnAfterFrame must set
 * the map's transform and the image's TexRect first, because the places are computed from both.
 * Clicks search the resulting Icons.
 */
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Menus;

// The icons: which objects have one, and where, how large and in which colour it is drawn.
public partial class UIMiniMap
{
    private const float LargeIcon = 1.5f;
    private const float SmallIcon = 0.75f;
    /// <summary>
    /// Change per second of 1 / scale, not of the scale itself.
    /// </summary>
    private const float GrowSpeed = 10;
    private const float HurtDuration = 5;
    private const float EdgeHeight = 32;

    /// <summary>Seconds between two warnings about the same fight.</summary>
    private const float WarnInterval = 20;

    private static readonly Color Taken = new(1, 0.92156863f, 0.015686275f);
    private static readonly Color Busy = new(0, 1, 0);
    private static readonly Color Hurt = new(1, 0, 0);

    private readonly List<MissionInstanceV2> _missions = [];
    private readonly List<EVehicle> _vehicles = [];
    /// <summary>
    /// The world that _vehicles was collected from; another world makes the list stale.
    /// </summary>
    private World? _vehiclesOf;
    private UIItemBinding<object, UIMapItem>? _icons;
    /// <summary>
    /// Belongs to the map and not to a soldier, so a change of leader doesn't bring the next
    /// warning forward.
    /// </summary>
    private TimedEvent _lastWarning;

    /// <summary>
    /// Empty until the first update with a world, so a search for the nearest icon then finds none.
    /// </summary>
    public IReadOnlyList<UIMapItem> Icons => _icons ?? [];

    /// <summary>
    /// Vehicles have no kind, so they shrink whenever some kind is highlighted.
    /// </summary>
    private static Kinds GetKind(object item) => item switch
    {
        ESoldier => Kinds.Squad,
        EBaseActivator => Kinds.Base,
        MissionInstanceV2 => Kinds.Mission,
        ELoreCache => Kinds.Lore,
        _ => Kinds.None,
    };

    /// <summary>
    /// An object that gets an icon must match one of these cases, or the update of the icons
    /// throws.
    /// </summary>
    private static Vector3 GetPosition(object item) => item switch
    {
        IEntityPosition placed => placed.Position,
        Component component => component.Transform.Position,
        SceneObject thing => thing.Transform.Position,
        _ => throw new NotImplementedException($"{item} has no place on the map."),
    };

    private static string GetName(object item) =>
        item is ELoreCache { Lore: { } journal } ? $"{journal.Name}. You have read it." : UIToolTip.GetToolTipData(item).Name ?? "";

    private static Color GetColor(object item) => item switch
    {
        MissionInstanceV2 { ActiveSquad: not null } => Taken,
        ESoldier soldier => GetColor(soldier),
        EBaseActivator { Segment: { } segment } when UIBaseAlarm.ComputeShouldDisplayFor(segment) => Hurt,
        _ => Color.White,
    };

    /// <summary>
    /// The order sets the priority: recent damage hides activity, and activity hides the blinking.
    /// Red needs both missing hit points and a hit within the last 5 seconds, so a healed soldier
    /// loses it at once. With the status Manual, an idle soldier is yellow for the first half of
    /// each second and white for the second. Warn also relies on the red result.
    /// </summary>
    private static Color GetColor(ESoldier soldier) =>
        soldier.HitPoints < soldier.MaxHitPoints && soldier.GetTimeSinceTookDamage() < HurtDuration ? Hurt
        : !soldier.IsIdle ? Busy
        : soldier.Squad?.Mission?.GetStatus() == MissionInstanceV2.Statuses.Manual && Clock.Time % 1 < 0.5f ? Taken
        : Color.White;

    private void UpdateIcons(RawImage image)
    {
        if (World is not { } world)
            return;
        // Created here because the icons need the image as their parent; AddIcon relies on it
        // being set.
        _icons ??= new() { ParentOverride = image.Transform };
        // Later icons are drawn above earlier ones.
        var index = 0;
        if (LoreTemplate is not null)
            foreach (var collection in UILoreHistory.FindCollection(world)?.Collections ?? [])
                foreach (var found in collection.Activatables)
                    if (found.IsAlive() && found.IsActivated)
                        AddIcon(ref index, found, LoreTemplate, image);
        if (VehicleTemplate is not null)
            foreach (var vehicle in FindVehicles(world))
                if (vehicle.IsAlive() && vehicle.IsActivated)
                    AddIcon(ref index, vehicle, VehicleTemplate, image);
        // Dark bases get no icon; OnPointerDown counts on this when it keeps a click there from
        // selecting a distant one.
        if (BaseTemplate is not null && world.BaseSegmentSystem is { BaseSegments: var bases })
            for (var i = 0; i < bases.Count; i++)
                if (bases[i] is { IsActivated: true } lit)
                    foreach (var activator in lit.Activators)
                        AddIcon(ref index, activator, BaseTemplate, image);
        if (MissionTemplate is not null && Missions is not null)
        {
            Missions.FillMissions(_missions);
            for (var i = 0; i < _missions.Count; i++)
                // The small map leaves out complete missions, and missions that have begun but have no goal on the land.
                if ((Range == 0 || !_missions[i].GetIsComplete())
                    && (_missions[i].ActiveSquad is null || _missions[i].FindNextTask() <= 0 || _missions[i].FindGoal() is not null))
                    AddIcon(ref index, _missions[i], MissionTemplate, image);
        }
        if (SquadTemplate is not null && world.Squad is { Soldiers: var soldiers })
            for (var i = soldiers.Count - 1; i >= 0; i--)
                if (!soldiers[i].IsGarrisoned || i == 0 && soldiers[i].Container is EVehicle)
                    AddIcon(ref index, soldiers[i], SquadTemplate, image);
        // The icons from index on were not claimed in this frame; without this, objects that are
        // gone would keep theirs.
        _icons.Clear(index);
    }

    /// <summary>
    /// All vehicles. They are collected once for each world, because entities that are saved exist from its start.
    /// </summary>
    private List<EVehicle> FindVehicles(World world)
    {
        // The list isn't refreshed within a world, so the caller has to check that each vehicle is
        // still alive and activated.
        if (ReferenceEquals(_vehiclesOf, world))
            return _vehicles;
        _vehiclesOf = world;
        _vehicles.Clear();
        foreach (var entity in world.SerializableEntities)
            if (entity is EVehicle vehicle)
                _vehicles.Add(vehicle);
        return _vehicles;
    }

    private void AddIcon(ref int index, object item, UIMapItem template, RawImage image)
    {
        var position = GetPosition(item);
        // TransformPosition counts in image heights, and TexRect turns that into shares from 0 to
        // 1. On an image of 200 by 100, TexRect starts at -0.5 and is 2 wide, so 1.5 becomes (1.5
        // + 0.5) / 2 = 1, the right edge.
        var place = (TransformPosition(position.X, position.Z) - image.TexRect.Min) / image.TexRect.Size;
        // Keeps squad and missions visible above the buttons and below the upper edge; sideways
        // they can still drop out. With a height of 400 and 100 covered, Y stays within 0.25 and
        // 0.92. The height check keeps the lower limit below the upper one, as Math.Clamp throws
        // otherwise.
        if (item is (ESoldier or MissionInstanceV2) && CoveredHeight > 0 && image.RectTransform.Rect.Height is var height
            && height > CoveredHeight + EdgeHeight)
            place.Y = Math.Clamp(place.Y, CoveredHeight / height, 1 - EdgeHeight / height);
        // Written as a negated range so that NaN, which fails every comparison, is rejected too.
        if (place.X is not (>= 0 and <= 1) || place.Y is not (>= 0 and <= 1))
            return;
        // The index advances only for icons that are shown, so the used ones stay without gaps for
        // Clear.
        var icon = _icons!.RequireItemAt(index++, item, template);
        icon.RectTransform.SetAnchors(place, place);
        var size = Highlight == Kinds.None ? 1 : (GetKind(item) & Highlight) != 0 ? LargeIcon : SmallIcon;
        // Moves 1 / scale towards its goal by a limited step. From 1 to 1.5 at 60 frames a second,
        // the inverse goes 1, 0.83, 0.67, so the scale goes 1, 1.2, 1.5.
        var (now, wanted) = (1 / icon.Transform.LocalScale.X, 1 / size);
        var most = GrowSpeed * Clock.FrameTime;
        if (now != wanted)
            icon.Transform.LocalScale = new(1 / (now + Math.Clamp(wanted - now, -most, most)));
        icon.Icon?.Color = GetColor(item);
        if (item is MissionInstanceV2 { Mission.Display.Icon: { } own })
            icon.Icon?.Sprite = own;
        // Only the large map warns, and only when the leader's icon is on it, since the alert
        // points at that icon.
        if (Range == 0 && ReferenceEquals(item, World?.Squad?.Leader))
            Warn((ESoldier)item, icon);
    }

    /// <summary>Warns the player that the squad is badly hurt, because the map hides the fight.</summary>
    private void Warn(ESoldier leader, UIMapItem icon)
    {
        // Called in every frame, so the conditions must hold it back. Half of the hit points is
        // enough: 50 of 100 warns, 51 doesn't. The red colour stands for a hit in the last few
        // seconds, so old wounds alone stay silent.
        if (leader.IsDead || leader.HitPoints * 2 > leader.MaxHitPoints || GetColor(leader) != Hurt
            || _lastWarning.IsSet && _lastWarning.TimeSinceEvent < WarnInterval)
            return;
        _lastWarning.Set();
        PlayUI?.ShowToolAlert($"Sleepers are at your squad: {leader.HitPoints} of {leader.MaxHitPoints} left. Press its icon to see.", icon.Transform);
    }
}
