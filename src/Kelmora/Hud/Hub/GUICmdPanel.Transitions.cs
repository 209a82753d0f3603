using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Menus;

namespace Kelmora.Hud;

// What happens when a panel opens or closes: its header changes, dialogue pauses, and the view tilts slightly.
public partial class GUICmdPanel
{
    private const int PausePriority = 100;
    private const float TiltDuration = 0.2f;
    private const float TiltDegrees = 3;

    private static readonly Easing.EInOut<Easing.EPower> TiltEase = Easing.PowerInOut(1);

    private UIDialogue.DialogContext? _dialogPause;
    private bool _isPausing;

    void ICameraModifier.Apply(ref CameraData camera)
    {
        var tilt = Active is not null && LastActive is not null ? 1 : (Active ?? LastActive)?.GetActivation(TiltDuration, TiltDuration) ?? 0;
        if (tilt <= 0)
            return;
        if (tilt < 1)
            tilt = TiltEase.EvaluateLerp(tilt);
        camera.Rotation *= Turn.Euler(TiltDegrees * tilt, 0, 0);
        camera.FOV += tilt;
    }

    protected override void NotifyTransitionEnd(UIPage? oldPage, UIPage? newPage)
    {
        base.NotifyTransitionEnd(oldPage, newPage);
        PauseDialogue().Forget();
        if (oldPage is null || newPage is not null || !ReferenceEquals(oldPage, _activePanel))
            return;
        // The panel has closed itself, so its entity is no longer selected.
        _activePanel = null;
        if (HeroEntity is MonoEntity entity)
            Selection?.RemoveItem(entity);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (CameraManager.Instance.IsAlive())
            CameraManager.Instance.AddModifier(this);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (CameraManager.Instance.IsAlive())
            CameraManager.Instance.RemoveModifier(this);
    }

    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        // A panel that follows a lower one is higher than the frame for a moment, and would cover the buttons below it.
        VerticalMask?.Enabled = LastActive is not null && Active?.TimeSinceActivation < OffsetOpen.Duration;
        // The name comes in the middle of the slide. Until then, it would be written across the old panel's own.
        if (Active is { } page && (LastActive is null || page.TimeSinceActivation >= OffsetSlide.Duration / 2))
            ShowHeader(page);
    }

    protected override void OnDestroy()
    {
        FollowStages(null);
        if (Selection is { } selection)
            selection.HeroChanged -= FollowSelection;
        base.OnDestroy();
    }

    private void ShowHeader(UIPage page)
    {
        var name = (page as INamedCmdPanel)?.DisplayName;
        if (RT_NamePanel is not null)
            RT_NamePanel.SceneObject.Active = name is not null;
        if (Txt_Name is not null)
            Txt_Name.Value = name ?? "";
        if (BtnClose is not null)
            BtnClose.SceneObject.Active = page is not ICmdPanelNoExit;
    }

    /// <summary>
    /// Pauses dialogue while a panel is open. The dialogue may still be loading, so this checks afterwards whether one is.
    /// </summary>
    private async ValueTask PauseDialogue()
    {
        if (PlayUI?.DialogueUI is not { } reference || await reference is not { } dialogue || !this.IsAlive() || _isPausing == Active is not null)
            return;
        _isPausing = !_isPausing;
        _dialogPause ??= new(PausePriority);
        if (_isPausing)
            dialogue.AddContext(_dialogPause);
        else
            dialogue.RemoveContext(_dialogPause);
    }
}
