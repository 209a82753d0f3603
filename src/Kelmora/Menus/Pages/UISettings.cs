/*
 * Connects the controls of the page to the sound and camera settings and to the quality manager.
 * Activate copies the stored values into the controls, and the handlers added in OnFirstFrame
 * write each change back. Quality takes another path: the buttons only call the manager, and
 * OnAfterFrame reads its state in every frame to refresh texts, toggle and buttons.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Persistence;

namespace Kelmora.Menus;

/// <summary>
/// The page with the settings. Each change has an effect at once, and is saved by the part of the game that it belongs to.
/// </summary>
public class UISettings : UIMainMenuPage
{
    /// <summary>The quality manager of the game; set in the first frame.</summary>
    [NotAuthored] public QualityManager? QualityManager;

    /// <summary>The texts "QualityId" and "Quality", and the values beside the sliders, "Music" and "SFX".</summary>
    public DynamicText DynamicText = new();

    public Button? BtnQualityPrev;
    public Button? BtnQualityNext;
    public Button? BtnQualityAuto;

    /// <summary>Shows whether the quality is chosen automatically.</summary>
    public Toggle? TglAuto;

    public Slider? SldMusic;
    public Slider? SldSFX;
    public Toggle? CamDrag;
    public Toggle? CamShake;
    public CrossSceneReference<DLG_Confirm>? ConfirmDialogue;

    private static Settings? Settings => Settings.Instance;

    /// <summary>
    /// Levels count from 0, so with 4 levels the last one is 3.
    /// </summary>
    private static int LastLevel => GraphicsQuality.LevelCount - 1;

    public int GetQualityLevel() => QualityManager?.CurrentQuality ?? 0;

    /// <summary>
    /// A step past either end stays at that end. Choosing by hand also turns the automatic choice
    /// off, so that it doesn't replace the player's level.
    /// </summary>
    public void SetQualityDelta(int delta) => QualityManager?.SetQuality(Math.Clamp(GetQualityLevel() + delta, 0, LastLevel), enableAuto: false);

    public void SetQualityAuto(bool enable) => QualityManager?.SetAutoEnabled(enable);

    public void ResetGame() => ProgressDeletion.Ask(ConfirmDialogue).Forget();

    public void DeleteCloudSaves() => GamesService.ShowCloudSaveUI().Forget();

    public void ForgetMeVideoAds()
    {
        Game.Instance?.AdvertManager?.Service?.SetMetaData("gdpr", "consent", "false");
        Game.Instance?.PlayUI?.ShowMessage("Ad consent",
            "Withdrawn. Nothing here asks for it: the slides that you can watch are the game's own, and nobody hears of you.");
    }

    public void ForgetMeAds() =>
        Game.Instance?.PlayUI?.ShowMessage("Ads", "Ads are disabled. Where you can \"Watch\" something, it is a slide of the game's own, five seconds long.");

    public void ForgetMeAnalytics() => Log.Error("No longer relevant");

    public override void Activate()
    {
        base.Activate();
        if (Settings is not { } settings)
            return;
        // Set without events, because filling the controls would otherwise write the same values
        // back to the settings.
        SldMusic?.SetWithoutEvent(settings.GetMusicVolume());
        SldSFX?.SetWithoutEvent(settings.GetSoundVolume());
        CamDrag?.SetWithoutEvent(settings.GetCameraDrag());
        CamShake?.SetWithoutEvent(settings.GetCameraShake());
    }

    protected override void OnFirstFrame()
    {
        // A manager that was assigned beforehand is kept.
        QualityManager ??= Game.Instance?.QualityManager;
        // The handlers look up Settings.Instance at the moment of each change, so they hold on to
        // no particular instance.
        SldMusic?.Changed += static value => Settings?.SetMusicVolume(value);
        SldSFX?.Changed += static value => Settings?.SetSoundVolume(value);
        CamDrag?.Changed += static isOn => Settings?.SetCameraDrag(isOn);
        CamShake?.Changed += static isOn => Settings?.SetCameraShake(isOn);
    }

    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        // Polled, because the level can also change without a click here while the automatic
        // choice is on.
        var level = Math.Clamp(GetQualityLevel(), 0, LastLevel);
        var isAuto = QualityManager?.AutoEnabled == true;
        DynamicText.SetDynamic("QualityId", level, NumberFormat.Clicker);
        DynamicText.SetDynamic("Quality", GraphicsQuality.NameOf(level));
        // The slider's share is shown as a whole percentage: 0.456 becomes 46.
        if (SldMusic is not null)
            DynamicText.SetDynamic("Music", MathF.Round(SldMusic.Value * 100), NumberFormat.Integer);
        if (SldSFX is not null)
            DynamicText.SetDynamic("SFX", MathF.Round(SldSFX.Value * 100), NumberFormat.Integer);
        DynamicText.Push();
        TglAuto?.SetWithoutEvent(isAuto);
        // At the first level there is nothing lower to choose, and at the last nothing higher.
        BtnQualityPrev?.Interactable = level > 0;
        BtnQualityNext?.Interactable = level < LastLevel;
        BtnQualityAuto?.Interactable = !isAuto;
    }
}
