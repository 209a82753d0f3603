using Kelmora.Bases;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Input;

namespace Kelmora.Hud;

/// <summary>Steps through the views of a base, with buttons, the arrow keys and the mouse wheel.</summary>
public sealed class UIBaseStages : Component
{
    /// <summary>The stage with the nearest view of the base.</summary>
    private const int NearStage = 1;

    /// <summary>The texts "PStageName" and "NStageName", the names of the previous and the next stage.</summary>
    public DynamicText DynamicText = new();

    public Button? BtnStagePrev;
    public Button? BtnStageNext;

    /// <summary>True to hide a button without a stage; false to make it grey.</summary>
    public bool DisableButtons;

    public UIPlay? PlayUI { get; private set; }
    public BaseSegment? Segment { get; private set; }

    private BaseSegmentStages? Stages => Segment is { Stages: { } stages } && stages.IsAlive() ? stages : null;

    public void DeltaStage(int delta)
    {
        if (Stages is not { } stages)
            return;
        stages.SetCurrentStage(Math.Clamp(stages.CurrentStageId + delta, 0, Math.Min(stages.MaxStageId, stages.Stages.Length - 1)));
        UpdateButtons();
    }

    public bool CanDeltaStage(int delta) =>
        Stages is { } stages && (delta <= 0 ? stages.CurrentStageId > 0 : stages.CurrentStageId < stages.MaxStageId);

    /// <summary>The index of the stage that lies so many places further; -1 when there is none.</summary>
    public int GetDeltaStageId(int delta) =>
        Stages is { } stages && stages.CurrentStageId + delta is >= 0 and var id && id <= stages.MaxStageId ? id : -1;

    public BaseSegmentStage? GetDeltaStage(int delta) =>
        GetDeltaStageId(delta) is >= 0 and var id && id < Stages!.Stages.Length ? Stages.Stages[id] : null;

    protected override void OnCreate()
    {
        PlayUI = GetAbove<UIPlay>() ?? UIPlay.Instance;
        PlayUI?.RegisterOnActiveChanged(Follow, true);
        UpdateButtons();
    }

    protected override void OnFrame()
    {
        if (PlayUI is not { ViewMode: UIPlay.ViewModes.Base, IsCovered: false } || InputState.Device.IsTextInputActive)
            return;
        if (InputState.WentDown(Key.Left))
            DeltaStage(-1);
        else if (InputState.WentDown(Key.Right))
            DeltaStage(1);
        var wheel = InputState.Wheel.Y;
        // While a panel is open, the wheel does nothing, because changing the view would close the panel.
        if (wheel != 0 && PlayUI.CommandUI?.GetObjectNoLoad()?.ActiveDialog is null && Stages is { } stages
            && wheel > 0 == (stages.CurrentStageId != NearStage) && !UXPlayDispatcher.TakesWheel(InputState.MousePosition))
            DeltaStage((wheel > 0 ? NearStage : 0) - stages.CurrentStageId);
    }

    protected override void OnDestroy()
    {
        PlayUI?.RegisterOnActiveChanged(Follow, false);
        SetSegment(null);
    }

    /// <summary>
    /// Follows the base in view. A base that the player leaves while he views its turrets shows its first stage again later,
    /// unless it is in a battle.
    /// </summary>
    private void Follow(Component viewed)
    {
        if (!ReferenceEquals(viewed, Segment) && Segment is { IsInBattle: false } && Stages is { CurrentStage.IsTurret: true } left)
            left.SetCurrentStage(0);
        SetSegment(viewed as BaseSegment);
    }

    private void SetSegment(BaseSegment? segment)
    {
        if (!ReferenceEquals(segment, Segment))
        {
            if (Stages is { } old)
                old.OnStageChanged -= UpdateButtons;
            Segment = segment;
            if (Stages is { } stages)
                stages.OnStageChanged += UpdateButtons;
        }
        UpdateButtons();
    }

    private void UpdateButtons()
    {
        // The hub tells a listener that leaves of the base once more. The buttons are gone by then.
        if (!this.IsAlive())
            return;
        UpdateButton(BtnStagePrev, GetDeltaStage(-1), "PStageName");
        UpdateButton(BtnStageNext, GetDeltaStage(1), "NStageName");
        DynamicText.Push();
    }

    private void UpdateButton(Button? button, BaseSegmentStage? stage, string name)
    {
        if (button is not null && DisableButtons)
            button.SceneObject.Active = stage is not null;
        else if (button is not null)
            button.Interactable = stage is not null;
        if (stage is not null)
            DynamicText.SetDynamic(name, stage.StageName);
    }
}
