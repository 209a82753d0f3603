/*
 * Runs the map while its object is on: each frame it refreshes the rows, picture, counts and
 * highlight, then moves the panel and fades the group. OnEnable and OnDisable bracket this by
 * changing and restoring settings of the world, its loading and the sound. SetActive only flips
 * the state that Slide and Fade read; after closing, the object stays on until Fade has finished
 * and turns it off. _boundWorld remembers which world was changed, so that the same one is
 * restored.
 */
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Menus;

// Animates the map, and changes settings of the game while it is open.
public partial class UIMapView
{
    private const float FadeDuration = 0.25f;
    private const float FadeOutDelay = 0.4f;

    private const float SlideInDelay = 0.2f;
    /// <summary>
    /// The pivot closes in on 1 by shares of the remaining way, so the panel counts as gone
    /// slightly before 1.
    /// </summary>
    private const float SlidOut = 0.999f;

    // The changes are made one after the other, so that no single frame takes long.
    private const float FarDetailDelay = 0.04f;
    private const float DecorationsDelay = 0.08f;
    private const float FarDetail = 0.1f;

    private static readonly Easing.EStateful<Easing.EInOut<Easing.EPower>> Fading = Easing.StatefulPowerInOut(FadeDuration);
    private static readonly Easing.EStateful<Easing.EOut<Easing.EPower>> SlidingIn = Easing.StatefulPowerOut(0.6f);
    private static readonly Easing.EStateful<Easing.EInOut<Easing.EPower>> SlidingOut = Easing.StatefulPowerInOut(0.7f);

    /// <summary>
    /// Held from the first bound world until OnDisable; binding another world in between keeps the
    /// same one.
    /// </summary>
    private Busy _busy;
    private World? _boundWorld;
    private UIItemBinding<BaseSegment, UISegmentItem>? _items;

    /// <summary>
    /// Created on first use. Without a template it stays null, and the next call tries again.
    /// </summary>
    private UIItemBinding<BaseSegment, UISegmentItem>? Rows => _items ??= SegmentTemplate is null ? null : new(SegmentTemplate);

    protected override void OnEnable()
    {
        if (Group is not null)
            Group.Alpha = 0;
        // A pivot of 1 is the slid-out position and 0 the open one, so each opening starts from
        // the hidden state.
        ControlsPanel?.Pivot = ControlsPanel.Pivot with { Y = 1 };
        World?.ZombieSystem?.RegisterLowQuality(true);
        BindWorld(World);
    }

    protected override void OnDisable()
    {
        // These calls need _boundWorld, so they must come before BindWorld(null), which clears it.
        _boundWorld?.ZombieSystem?.RegisterLowQuality(false);
        _boundWorld?.TerrainDecorations?.SetLodScalar(1);
        BindWorld(null);
        _busy.Dispose();
        MissionsTab?.MissionsSelector?.Wanted = null;
    }

    protected override void OnAfterFrame()
    {
        if (World?.BaseSegmentSystem is { } bases)
            Rows?.UpdateWithSource(bases.BaseSegments);
        FitPicture();
        Count();
        if (Map is not null)
            Map.Highlight =
                BasesTab is { IsActive: true } ? UIMiniMap.Kinds.Base
                : MissionsTab is { IsActive: true } ? UIMiniMap.Kinds.Squad | UIMiniMap.Kinds.Mission
                : JournalsTab is { IsActive: true } ? UIMiniMap.Kinds.Lore
                : UIMiniMap.Kinds.None;
        Slide();
        Fade();
    }

    private void BindWorld(World? world)
    {
        // Binding the same world twice would register the load hold twice but release it once.
        if (ReferenceEquals(_boundWorld, world))
            return;
        if (_boundWorld is { } old)
        {
            old.PolySceneLoader?.RegisterLoadHold(false);
            QualityManager.Instance?.SetLodBias(1);
        }
        // The sound changes only between having a world and having none; a switch from one world
        // to another leaves the snapshot on.
        if (_boundWorld is null != world is null && AudioManagerKv.Instance is { NoCameraSnapshot: { } silent } audio && audio.IsAlive())
            audio.RegisterSnapshotEnable(silent, world is not null);
        _boundWorld = world;
        if (world is null)
            return;
        world.PolySceneLoader?.RegisterLoadHold(true);
        if (Busy is not null && !_busy.IsValid)
            _busy = Busy.CreateBusy();
    }

    /// <summary>Ends the picture of the land where the lists begin.</summary>
    private void FitPicture()
    {
        if (ControlsPanel is not { } panel || Map?.MinimapImage is not { RectTransform: { Parent: RectTransform parent } picture })
            return;
        // Height of the panel's upper edge above the foot of the parent. OffsetMin counts from the
        // anchor, so the anchor's height is taken off: with a parent of 1000, an edge at 300 and
        // an anchor at 0.1, the offset is 300 - 100 = 200.
        var top = panel.PointTo(parent, new(panel.Rect.Center.X, panel.Rect.YMax, 0)).Y - parent.Rect.YMin;
        picture.OffsetMin = picture.OffsetMin with { Y = top - parent.Rect.Height * picture.AnchorMin.Y };
    }

    private void Count()
    {
        if (World is not { } world)
            return;
        if (world.BaseSegmentSystem is { BaseSegments: var bases })
        {
            var powered = 0;
            for (var i = 0; i < bases.Count; i++)
                if (bases[i] is { IsPowered: true })
                    powered++;
            Show("BCur", powered);
            Show("BTot", bases.Count);
        }
        if (UILoreHistory.FindCollection(world) is { } lore)
        {
            Show("LCur", lore.Progress);
            Show("LTot", lore.Total);
        }
        if (world.MissionSystemV2 is { } missions)
            Show("MDone", missions.CompleteMissionCount);
        // Pushed once, after the counts are set. A missing system leaves its texts as they were.
        DynamicText.Push();
    }

    private void Show(string name, int count) => DynamicText.SetDynamic(name, count, NumberFormat.Clicker);

    private void Slide()
    {
        if (ControlsPanel is not { } panel)
            return;
        // When the map is closed while it still opens, or the other way round, the lists turn round where they are.
        var pivot = panel.Pivot.Y;
        // Evaluate yields the share of the remaining way to cover in this frame. From a pivot of
        // 0.5, a share of 0.2 leads to 0.4 when opening and to 0.6 when closing, so a reversal
        // causes no jump.
        pivot += IsActive ? -pivot * SlidingIn.Evaluate(TimeSinceActive - SlideInDelay) : (1 - pivot) * SlidingOut.Evaluate(TimeSinceActive);
        panel.Pivot = panel.Pivot with { Y = pivot };
        panel.SceneObject.Active = pivot < SlidOut;
    }

    private void Fade()
    {
        // The delay on closing lets the panel start to slide out before the picture fades.
        var step = IsActive ? Fading.Evaluate(_active) : Fading.Evaluate(_active, FadeOutDelay);
        if (Group is not null)
            Group.Alpha += ((IsActive ? 1 : 0) - Group.Alpha) * step;
        if (!IsActive)
        {
            // A full step has just brought Alpha to 0. Turning the object off earlier would cut
            // the fade short, and it leads to OnDisable, which restores the settings.
            if (step >= 1)
                SceneObject.Active = false;
            return;
        }
        // Set again in each frame while the map is open; BindWorld puts the bias back to 1 when it
        // lets go of the world.
        if (TimeSinceActive > FarDetailDelay)
            QualityManager.Instance?.SetLodBias(FarDetail);
        if (TimeSinceActive > DecorationsDelay)
            _boundWorld?.TerrainDecorations?.SetLodScalar(0);
    }
}
