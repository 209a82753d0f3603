using Kelmora.Bases;
using Kelmora.Engine.Devices;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

// What the turrets have come to. Of several heights that are reached at once one is spoken of, and the others never.
public sealed partial class DialogueManager
{
    /// <summary>In the order in which they are reached.</summary>
    public RoutineReference[] TurretDialogue = [];

    /// <summary>What each of them asks for, as its script says.</summary>
    public TurretLevelDialogueCompiler.RequirementData[] TurretMeta = [];

    // Whoever builds presses something every other second, and what is said lies over his buttons.
    private const double RestSeconds = 2.5;

    // Later it would come out of the blue.
    private const double FreshSeconds = 120;

    private double _lastPress = double.MinValue;

    /// <summary>The last height that there was news of, and since when.</summary>
    private (int Height, double Since) _latest = (-1, 0);

    private bool turretLvlChanged;

    /// <summary>The last height that was reached, spoken of or not.</summary>
    private int currentTurretDlg = -1;

    private int _playingTurretDlg = -1;
    private Execution? execution;
    private Busy turretDlgBusy;

    private int ReachableCount => Math.Min(TurretMeta.Length, TurretDialogue.Length);

    private bool IsAtRest => Clock.UnscaledNow - _lastPress > RestSeconds;

    /// <summary>Behind a page the player can do nothing yet, and a list that he chooses from is not closed for a remark.</summary>
    private static bool IsBehindPanel =>
        UIPlay.Instance is { } hud && (hud.IsCovered || hud.CommandUI?.GetObjectNoLoad() is { Active: not null });

    private static bool IsAnybodyHeard => UIPlay.Instance?.DialogueUI?.GetObjectNoLoad()?.GetIsSeen() == true;

    private bool IsImportantPlaying => execution is not null && _playingTurretDlg >= 0 && TurretMeta[_playingTurretDlg].Important;

    /// <summary>A turret was made of two.</summary>
    public void NotifyTurretFused(ETurret? turret)
    {
        turretLvlChanged = true;
        if (GetTurretDlgIndex() is var reached && reached > _latest.Height)
            _latest = (reached, Clock.Now);
        if (GetShouldCheckTurretDialogue() && IsFree && IsAtRest)
            UpdateTurretDialogue();
    }

    private void UpdateTurrets()
    {
        if (InputState.IsHeld(MouseButton.Left) || InputState.IsHeld(Key.Escape) || InputState.Touches.Length > 0 || IsBehindPanel)
            _lastPress = Clock.UnscaledNow;
        if (GetShouldCheckTurretDialogue())
        {
            if (GetTurretDlgIndex() == currentTurretDlg)
            {
                turretLvlChanged = false;
                if (_playingTurretDlg >= 0 && GetIsOvertaken(_playingTurretDlg))
                    BeginExecution(default);
            }
            else if (!IsImportantPlaying && GetImportantDlg(currentTurretDlg, GetTurretDlgIndex()) >= 0)
            {
                BeginExecution(default);
                if (IsFree && IsAtRest)
                    UpdateTurretDialogue();
            }
        }
        execution?.Update();
        if (execution?.GetIsComplete() == true)
            BeginExecution(default);
        else if (_playingTurretDlg >= 0 && !IsAnybodyHeard && !GetIsInView(_playingTurretDlg))
            PutOffTurrets();
    }

    private void UpdateTurretDialogue()
    {
        var reached = GetTurretDlgIndex();
        turretLvlChanged = reached != currentTurretDlg;
        if (turretLvlChanged && GetImportantDlg(currentTurretDlg, reached) is >= 0 and var wanted)
            InvokeDialogue(wanted, reached);
    }

    /// <summary>What nobody has seen yet is said once the wave is over, or once he is back who went away.</summary>
    private void PutOffTurrets()
    {
        if (_playingTurretDlg < 0)
            return;
        if (!IsAnybodyHeard)
            (currentTurretDlg, turretLvlChanged) = (_playingTurretDlg - 1, true);
        BeginExecution(default);
    }

    /// <summary>Nobody talks shop while a wave is fought, or before there was a word about how it ended.</summary>
    private bool GetShouldCheckTurretDialogue() =>
        turretLvlChanged && !_news.IsSet && _telling is null && World?.BattleSystem?.FindBattleWithNoResult() is null && Game.Instance?.PlayUI?.BattlePanel?.GetObjectNoLoad() is not { Instance: not null };

    private int GetTurretDlgIndex()
    {
        var reached = currentTurretDlg;
        if (World is null)
            return reached;
        var levels = World.ComputeCumulativeTurretLevel4();
        while (reached < ReachableCount - 1 && TurretMeta[reached + 1].IsReady(levels))
            reached++;
        return reached;
    }

    /// <summary>Nobody marvels at a turret beside a better one.</summary>
    private bool GetIsOvertaken(int remark) => World is not null && TurretMeta[remark] is { Important: false, Kind: >= 0 and var kind } && World.ComputeCumulativeTurretLevel4().MaxLevel > kind;

    /// <summary>Far from such a turret a remark about it means nothing: it waits until the player looks at one again.</summary>
    private bool GetIsInView(int remark)
    {
        if (UIPlay.Instance is not { } hud)
            return true;
        var kind = TurretMeta[remark].Kind;
        if (hud.GetActiveComponent() is BaseSegment segment)
            foreach (var structure in segment.Structures)
                if (structure is ETurret { IsPowered: true } turret && (turret is ETurretMega ? kind < 0 : turret.GlobalLevel == kind))
                    return true;
        return false;
    }

    /// <summary>The latest important one behind the start; without any, the latest. None while there is nothing to see of them.</summary>
    private int GetImportantDlg(int start, int end)
    {
        var latest = -1;
        for (var i = end; i > start; i--)
            if (GetIsInView(i))
            {
                if (TurretMeta[i].Important)
                    return i;
                latest = Math.Max(latest, i);
            }
        return latest;
    }

    private void InvokeDialogue(int wanted, int reached)
    {
        (currentTurretDlg, turretLvlChanged) = (reached, false);
        if (GetIsOvertaken(wanted) || !TurretMeta[wanted].Important && Clock.Now - _latest.Since > FreshSeconds)
            return;
        BeginExecution(TurretDialogue[wanted]);
        _playingTurretDlg = wanted;
    }

    /// <summary>Without a script it only ends what is being said.</summary>
    private void BeginExecution(RoutineReference dialogue)
    {
        execution?.ForceEnd();
        turretDlgBusy.Dispose();
        (execution, _playingTurretDlg) = (null, -1);
        if (!dialogue.IsValid || Begin(dialogue) is not { } next)
            return;
        execution = next;
        if (TurretDlgBusy is not null)
            turretDlgBusy = TurretDlgBusy.CreateBusy();
    }
}
