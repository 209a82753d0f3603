using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>The wave that is fought, and how many are left. The missions make room for it.</summary>
public sealed class UIBattle : UIPlayComponent
{
    /// <summary>Shows "Wave" and "Zombies".</summary>
    public DynamicText DynamicText = new();

    /// <summary>Gone with the last of them: the result comes a moment later.</summary>
    public SceneObject? Count;

    /// <summary>Seen once the beacon that is fought for has been struck, with what is left of it.</summary>
    public SceneObject? Lamp;
    public Slider? LampHealth;

    public UIMissionsList? DisableOnEnable;

    /// <summary>All of it would shine through the edges of the map.</summary>
    public CanvasGroup? Group;

    // With more of them nobody has to ask which ones are meant.
    private const int MostMarked = 12;

    private readonly List<uint> _found = [];
    private readonly HashSet<uint> _marked = [];

    public BattleSystem.Instance? Instance { get; private set; }

    public void Begin(BattleSystem.Instance battle)
    {
        Instance = battle;
        SceneObject.Active = true;
    }

    /// <summary>Another base may still fight: then its wave is shown.</summary>
    public void End(BattleSystem.Instance battle)
    {
        ShowWhole(battle.Segment);
        if (!ReferenceEquals(Instance, battle))
            return;
        Instance = World?.BattleSystem?.FindBattleWithNoResult();
        SceneObject.Active = Instance is not null;
    }

    /// <summary>Shows all of a base again after a wave, which has brought the view of the turrets. Whoever does something there already keeps it.</summary>
    private void ShowWhole(BaseSegment? segment)
    {
        if (segment is { Stages: { } stages } && stages.CurrentStageId == stages.BattleStageId
            && PlayUI?.CommandUI?.GetObjectNoLoad() is not { ActiveDialog: not null })
            stages.SetCurrentStage(0);
    }

    /// <summary>A press on it leads to the base that is fought for.</summary>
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

    /// <summary>Marks the last ones of a wave: others may stand about that it does not wait for.</summary>
    private void MarkLast(BattleSystem.Instance battle)
    {
        _found.Clear();
        World?.BattleSystem?.GetZombies(battle, _found);
        foreach (var id in _found)
            if (World?.ZombieSystem?.IsDead(id) == false && _marked.Add(id))
                Mark(id, true);
    }

    /// <summary>Marks an attacker, or ends that. The mark of whoever falls goes by itself.</summary>
    private void Mark(uint id, bool enable)
    {
        if (World is { InstancedReticle: { } marks, ZombieSystem: { } zombies })
            marks.RegisterSystemInstance(zombies, id, marks.AttackMarkerTemplate, enable);
    }
}
