using System.Threading.Tasks;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Menus;

/// <summary>
/// The page of the firing range. The hero aims at the mouse, or by a dragged finger, and fires at a click or tap. After each
/// round, the player is asked whether he wants another.
/// </summary>
public class UIFiringRange : UIPage
{
    private const float GlideDuration = 2;
    private const float GlidePower = 3;
    private const float FocusHeight = 1;

    /// <summary>How far the aim turns when a finger moves one inch.</summary>
    private const float TurnSpeed = 2;

    /// <summary>The longest movement that still counts as a tap, in inches.</summary>
    private const float LongestTap = 0.05f;

    private const float ReticleDelay = 1;

    /// <summary>Seconds after a round until the question appears, so that quick shots don't answer it.</summary>
    private const float QuestionDelay = 1;

    private static readonly Vector2 Middle = new(0.5f);
    private static readonly Easing.EStateful<Easing.EInOut<Easing.EPower>> Fading = Easing.StatefulPowerInOut(0.3f);

    /// <summary>The texts "BestScore" and "LastScore".</summary>
    public DynamicText DynamicText = new();

    public UXInteractionSurface? HitSurface;
    public Image? Reticle;

    public EFiringRange? FiringRange { get; private set; }

    /// <summary>The soldier who shoots.</summary>
    public virtual ESoldier? Source { get; private set; }

    public void InitialiseAndShow(EFiringRange range, ESoldier? soldier)
    {
        if (IsActive)
            NavigateAway();
        FiringRange = range;
        Source = soldier;
        NavigateToSelf();
    }

    /// <summary>Called when all dummies of a round have been hit.</summary>
    public virtual void NotifyComplete()
    {
        if (FiringRange is not { } range)
            return;
        range.EndRound();
        Run(Ask());

        IEnumerator<Wait> Ask()
        {
            yield return Wait.Seconds(QuestionDelay);
            if (IsActive && !range.IsRoundActive && ReferenceEquals(FiringRange, range))
                AskForAnother(range).Forget();
        }
    }

    public override void Activate()
    {
        base.Activate();
        if (FiringRange is not { } range)
            return;
        ShowScores(range);
        CameraManager.PushCamera(range.Camera, Glide());
        range.RegisterActivation(this, true);
        range.BeginRound();
        if (Reticle is not null)
            Reticle.Color = Reticle.Color.WithAlpha(0);
    }

    public override void Deactivate()
    {
        if (IsActive && FiringRange.IsAlive())
        {
            FiringRange.RegisterActivation(this, false);
            if (FiringRange.Camera is { } camera && CameraManager.Instance.IsAlive())
                CameraManager.Instance.PopCamera(camera);
        }
        base.Deactivate();
    }

    protected override void OnFrame()
    {
        if (!IsActive || !FiringRange.IsAlive())
            return;
        // The range closes when the squad is attacked, because the player could not see the fight.
        if (FiringRange.World?.Squad?.GetTimeSinceDanger() < FiringRange.TimeSinceSession)
        {
            UIPlay.Instance?.DLG_ConfirmRef?.GetObjectNoLoad()?.Hide();
            NavigateBack();
        }
        if (FiringRange.Session is not null)
        {
            TakeInput(FiringRange);
            PlaceReticle(FiringRange);
        }
        ShowScores(FiringRange);
    }

    /// <summary>The camera movement from the present view to the firing range.</summary>
    private static CameraTransition_Focal? Glide()
    {
        if (CameraManager.FindMainCamera() is not { } main)
            return null;
        var view = new CameraData(main);
        var seen = view.ViewportPointToRay(Middle, main.Aspect).ProjectTo(Vector3.UnitY, FocusHeight);
        return new()
        {
            Camera1 = new(view.WorldToLocal(seen), 1), Camera2 = CameraTransition_Focal.Focal.Default, Duration = GlideDuration,
            Power = GlidePower
        };
    }

    private void ShowScores(EFiringRange range)
    {
        DynamicText.SetDynamic("BestScore", range.ScoreHistory.BestScore, NumberFormat.Percent);
        DynamicText.SetDynamic("LastScore", range.ScoreHistory.LastScore, NumberFormat.Percent);
        DynamicText.Push();
    }

    private async ValueTask AskForAnother(EFiringRange range)
    {
        if (UIPlay.Instance?.DLG_ConfirmRef is not { } reference || await reference is not { } box)
            return;
        var score = TextExt.StringifyValue(range.ScoreHistory.LastScore, NumberFormat.Percent);
        var isAgain = await box.Begin("Round Finished", $"You received an average accuracy of {score}. Try again?", "Accept");
        // The player may have left the range in the meantime, or even come back.
        if (!this.IsAlive() || !IsActive || range.IsRoundActive || !ReferenceEquals(FiringRange, range))
            return;
        if (isAgain)
            range.BeginRound();
        else
            NavigateBack();
    }

    private void TakeInput(EFiringRange range)
    {
        if (HitSurface is null)
            return;
        var inch = InputState.DotsPerInch;
        for (var i = 0; i < HitSurface.Pointers.Count; i++)
        {
            var pointer = HitSurface.Pointers[i];
            if (pointer.IsMouse)
            {
                range.InputAim(pointer.PositionCurrent);
                if (pointer.OnState(0, PointerStates.Released))
                    range.InputShoot();
            }
            else if (pointer.ButtonMaskCurrent != 0)
            {
                var way = (pointer.PositionCurrent - pointer.PositionPrevious) * TurnSpeed / inch;
                range.InputRotation(way.X, way.Y);
            }
            else if (pointer.OnState(PointerStates.Released) && pointer.TotalDrag < LongestTap * inch)
            {
                range.InputShoot();
            }
        }
    }

    private void PlaceReticle(EFiringRange range)
    {
        if (Reticle is not { RectTransform: { Parent: RectTransform parent } place } || range.Camera is not { } camera
            || UIPlay.Instance?.Canvas is not { } canvas)
            return;
        if (parent.Rect is { Width: > 0, Height: > 0 } area && canvas.ScreenToLocal(parent, camera.WorldToScreen(range.Aim).AsVector2(), out var local))
        {
            var point = (local - area.Min) / area.Size;
            place.SetAnchors(point, point);
        }
        var step = Fading.Evaluate(MathF.Min(range.TimeSinceRound, TimeSinceActivation - ReticleDelay));
        var alpha = Reticle.Color.A;
        Reticle.Color = Reticle.Color.WithAlpha(alpha + ((range.IsRoundActive ? 1 : 0) - alpha) * step);
    }
}
