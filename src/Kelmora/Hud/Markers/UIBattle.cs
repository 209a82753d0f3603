using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>
/// Shows the wave that is being fought, and the number of sleepers left: in a base that fights, the wave of that base. The list of
/// missions is hidden meanwhile.
/// </summary>
public sealed class UIBattle : UIPlayComponent
{
    /// <summary>The texts "Wave" and "Zombies".</summary>
    public DynamicText DynamicText = new();

    /// <summary>The object with the number of sleepers, which is hidden when none is left.</summary>
    public SceneObject? Count;

    /// <summary>The object with the health of the beacon, which is shown once the beacon has been damaged.</summary>
    public SceneObject? Lamp;
    public Slider? LampHealth;

    public UIMissionsList? DisableOnEnable;

    /// <summary>Hides the whole plate in the map, whose edges are transparent.</summary>
    public CanvasGroup? Group;

    // With more sleepers left, the marks would not help to find the last ones.
    private const int MostMarked = 12;

    private readonly List<uint> _found = [];
    private readonly HashSet<uint> _marked = [];

    public BattleSystem.Instance? Instance { get; private set; }

    public void Begin(BattleSystem.Instance battle)
    {
        Instance = battle;
        SceneObject.Active = true;
    }

    /// <summary>Hides the wave, or shows that of another base which is still fighting.</summary>
    public void End(BattleSystem.Instance battle)
    {
        ShowWhole(battle.Segment);
        if (!ReferenceEquals(Instance, battle))
            return;
        Instance = World?.BattleSystem?.FindBattleWithNoResult();
        SceneObject.Active = Instance is not null;
    }

    /// <summary>
    /// After a wave, shows the whole base again in place of its turrets, unless the player has a panel open there.
    /// </summary>
    private void ShowWhole(BaseSegment? segment)
    {
        if (segment is { Stages: { } stages } && stages.CurrentStageId == stages.BattleStageId
            && PlayUI?.CommandUI?.GetObjectNoLoad() is not { ActiveDialog: not null })
            stages.SetCurrentStage(0);
    }

    /// <summary>Called when the player clicks the plate. Shows the base of the wave.</summary>
    public void Visit()
    {
        if (Instance?.Segment is not { } segment || PlayUI is not { } hud)
            return;
        if (hud.ViewMode == UIPlay.ViewModes.Base && ReferenceEquals(hud.ActiveSegment, segment))
            World?.InstancedReticle?.Nod(segment.Activators[0].Position);
        else
            hud.BeginViewSegment(segment);
    }

    protected override void OnEnable() => DisableOnEnable?.RegisterDisable(true);

    protected override void OnDisable()
    {
        DisableOnEnable?.RegisterDisable(false);
        foreach (var id in _marked)
            Mark(id, false);
        _marked.Clear();
    }

    protected override void OnFrame()
    {
        Group?.Alpha = PlayUI is { ViewMode: UIPlay.ViewModes.Map } ? 0 : 1;
        if (PlayUI?.GetActiveComponent() is BaseSegment { IsInBattle: true } seen)
            Instance = World?.BattleSystem?.GetBattleInstance(seen);
        if (Instance is { } battle)
        {
            DynamicText.SetDynamic("Wave", battle.Level + 1, NumberFormat.Clicker);
            var left = (World?.BattleSystem?.GetZombieCount(battle) ?? 0) + (battle.Boss.IsAlive() ? 1 : 0);
            DynamicText.SetDynamic("Zombies", left, NumberFormat.Clicker);
            Count?.Active = left > 0;
            ShowLamp(battle.Segment);
            if (left <= MostMarked && Pace.IsDue(this))
                MarkLast(battle);
        }
        DynamicText.Push();
    }

    private void ShowLamp(BaseSegment? segment)
    {
        var share = segment?.Activators is [{ MaxHitPoints: > 0 } beacon, ..] ? beacon.HitPoints / (float)beacon.MaxHitPoints : 1;
        Lamp?.Active = share < 1;
        LampHealth?.Value = share;
    }

    /// <summary>Marks the last sleepers of a wave, so that the player can tell them from others nearby.</summary>
    private void MarkLast(BattleSystem.Instance battle)
    {
        _found.Clear();
        World?.BattleSystem?.GetZombies(battle, _found);
        foreach (var id in _found)
            if (World?.ZombieSystem?.IsDead(id) == false && _marked.Add(id))
                Mark(id, true);
    }

    /// <summary>Marks a sleeper, or removes the mark. The mark of a dead sleeper goes by itself.</summary>
    private void Mark(uint id, bool enable)
    {
        if (World is { InstancedReticle: { } marks, ZombieSystem: { } zombies })
            marks.RegisterSystemInstance(zombies, id, marks.AttackMarkerTemplate, enable);
    }
}
