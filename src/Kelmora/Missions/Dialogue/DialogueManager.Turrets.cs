using Kelmora.Bases;
using Kelmora.Engine.Devices;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

// Remarks about the turrets that the player has made. Only the newest remark waits.
public sealed partial class DialogueManager
{
    /// <summary>The remarks, in the order in which they are reached.</summary>
    public RoutineReference[] TurretDialogue = [];

    /// <summary>What each remark requires, as its script says.</summary>
    public TurretLevelDialogueCompiler.RequirementData[] TurretMeta = [];

    // Seconds without a press before a remark is made: a player who builds presses often, and the remark would cover his buttons.
    private const double RestSeconds = 2.5;

    // Seconds for which a remark may wait. Later it would come out of the blue.
    private const double FreshSeconds = 120;

    private static readonly (int Height, double Since) NoRemark = (-1, 0);

    private double _lastPress = double.MinValue;
    private bool _turretLvlChanged;

    /// <summary>The index of the last remark that was reached, whether it was made or not.</summary>
    private int _currentTurretDlg = -1;

    private (int Height, double Since) _waiting = NoRemark;
    private (int Height, double Since) _playing = NoRemark;
    private Execution? _execution;
    private Busy _turretDlgBusy;

    private int ReachableCount => Math.Min(TurretMeta.Length, TurretDialogue.Length);

    private bool IsAtRest => Clock.UnscaledNow - _lastPress > RestSeconds;

    /// <summary>
    /// Whether a page or a panel is open. Behind a page the player can't act, and a list that he chooses from must not be closed for a
    /// remark.
    /// </summary>
    private static bool IsBehindPanel =>
        UIPlay.Instance is { } hud && (UIDialogueKv.IsPageOpen(hud) || hud.CommandUI?.GetObjectNoLoad() is { Active: not null });

    private static bool IsAnybodyHeard => UIPlay.Instance?.DialogueUI?.GetObjectNoLoad()?.GetIsSeen() == true;

    /// <summary>True when no other character speaks, and no wave is fought or has its result on the screen.</summary>
    private bool HasWord => IsFree && !_news.IsSet && World is not { IsInWave: true }
        && UIPlay.Instance?.BattlePanel?.GetObjectNoLoad() is not { Instance: not null };

    /// <summary>Called when a turret was fused, or came out of a crate.</summary>
    public void NotifyTurretFused(ETurret? turret) => _turretLvlChanged = true;

    private void UpdateTurrets()
    {
        if (InputState.IsHeld(MouseButton.Left) || InputState.IsHeld(Key.Escape) || InputState.Touches.Length > 0 || IsBehindPanel)
            _lastPress = Clock.UnscaledNow;
        if (_turretLvlChanged)
            KeepRemark();
        _execution?.Update();
        if (_execution?.GetIsComplete() == true)
            BeginExecution(default);
        else if (_playing.Height >= 0 && !GetIsInView(_playing.Height))
            PutOffTurrets();
        if (Clock.Now - _waiting.Since > FreshSeconds)
            _waiting = NoRemark;
        if (_waiting.Height >= 0 && _execution is null && IsAtRest && HasWord && GetIsInView(_waiting.Height))
            MakeRemark();
    }

    /// <summary>
    /// Chooses the remark to make next: the latest important one of those just reached, or else the latest. A remark that is being made
    /// ends, unless it is important.
    /// </summary>
    private void KeepRemark()
    {
        _turretLvlChanged = false;
        var reached = GetTurretDlgIndex();
        if (reached == _currentTurretDlg)
            return;
        var important = Array.FindLastIndex(TurretMeta, reached, reached - _currentTurretDlg, static height => height.Important);
        _waiting = (important >= 0 ? important : reached, Clock.Now);
        _currentTurretDlg = reached;
        if (_playing.Height >= 0 && !TurretMeta[_playing.Height].Important)
            BeginExecution(default);
    }

    private void MakeRemark()
    {
        BeginExecution(TurretDialogue[_waiting.Height]);
        if (_execution is not null)
            _playing = _waiting;
        _waiting = NoRemark;
    }

    /// <summary>Ends a remark about turrets. If the player has not seen it yet it waits again, unless there is a newer one.</summary>
    private void PutOffTurrets()
    {
        if (_waiting.Height < 0 && !IsAnybodyHeard)
            _waiting = _playing;
        BeginExecution(default);
    }

    private int GetTurretDlgIndex()
    {
        var reached = _currentTurretDlg;
        if (World is null)
            return reached;
        var levels = World.ComputeCumulativeTurretLevel4();
        // The best kind that ever stood, not the best that stands: that one may be gone, and its remark would come again after a restart.
        var best = World.ChallengeSystem?.Statistics.MaxTurretGlobalLevel;
        while (reached < ReachableCount - 1
            && (TurretMeta[reached + 1].IsReady(levels) || TurretMeta[reached + 1].Kind is > 0 and var kind && kind <= best))
            reached++;
        return reached;
    }

    /// <summary>
    /// Whether the player looks at a base with such a turret. Elsewhere the remark would mean nothing, so it waits until he does.
    /// </summary>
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

    /// <summary>Ends the present talk, and begins another one if there is one.</summary>
    private void BeginExecution(RoutineReference dialogue)
    {
        _execution?.ForceEnd();
        _turretDlgBusy.Dispose();
        _execution = null;
        _playing = NoRemark;
        _isFleetingTold = false;
        if (!dialogue.IsValid || Begin(dialogue) is not { } next)
            return;
        _execution = next;
        if (TurretDlgBusy is not null)
            _turretDlgBusy = TurretDlgBusy.CreateBusy();
    }
}
