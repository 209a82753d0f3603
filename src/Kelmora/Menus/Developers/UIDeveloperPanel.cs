using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Persistence;

namespace Kelmora.Menus;

/// <summary>
/// The developers' switches: a strip along the upper edge, which pushes the HUD down while the game is in debug mode.
/// </summary>
public sealed partial class UIDeveloperPanel : Component
{
    private const float SlidePower = 2;
    private const float SlideSpeed = 5;

    /// <summary>Whether the panel should be shown. It may still be sliding.</summary>
    public bool IsActive;

    /// <summary>The texts "FPS", "ZCount" and "Quality".</summary>
    public DynamicText DynamicText = new();

    public Toggle? TGL_TestAds;
    public Toggle? TGL_Shadows;
    public Toggle? TGL_Folaige;
    public Toggle? TGL_NoLoad;
    public Toggle? TGL_FolShadows;

    /// <summary>The materials for the land, which a button steps through.</summary>
    public Material[] ReplacementMaterials = [];

    /// <summary>The index of the present material.</summary>
    [NotAuthored] public int qualityId;

    private TimeScaleManager.Reference _ffMod;

    private static Play? Play => Game.Instance?.Play;
    private static World? World => Play?.World;
    private static Light? Sun => World?.TimeOfDay?.Light;

    private RectTransform Rect => (RectTransform)Transform;

    /// <summary>Shows or hides the panel. It is switched off once it has slid out.</summary>
    public void SetActive(bool active)
    {
        IsActive = active;
        if (active)
            SceneObject.Active = true;
    }

    protected override void OnFirstFrame()
    {
        TGL_TestAds?.SetWithoutEvent(AdvertManager.GetDebugMode());
        TGL_TestAds?.Changed += static isOn =>
        {
            AdvertManager.SetDebugMode(isOn);
            Game.Instance?.PlayUI?.ShowMessage("Test Ads", $"Test ads {(AdvertManager.GetDebugMode() ? "ENABLED" : "DISABLED")}. Restart the app.");
        };
        TGL_Shadows?.Changed += static isOn => Sun?.HasShadows = isOn;
        TGL_Folaige?.Changed += static isOn => World?.TerrainDecorations?.SceneObject.Active = isOn;
        TGL_FolShadows?.Changed += static isOn => World?.TerrainDecorations?.EnableFoliageShadows = isOn;
        TGL_NoLoad?.Changed += static isOn => World?.PolySceneLoader?.RegisterLoadHold(isOn);
    }

    protected override void OnAfterFrame()
    {
        var decorations = World?.TerrainDecorations;
        TGL_Shadows?.SetWithoutEvent(Sun is { HasShadows: true });
        TGL_Folaige?.SetWithoutEvent(decorations is { SceneObject.Active: true });
        TGL_FolShadows?.SetWithoutEvent(decorations is { EnableFoliageShadows: true });
        Slide();
        DynamicText.SetDynamic("FPS", MathF.Round(1 / MathF.Max(Clock.SmoothFrameTime, 0.0001f)), NumberFormat.Integer);
        DynamicText.SetDynamic("ZCount", World?.ZombieSystem?.StateManager.WithBehaviours ?? 0, NumberFormat.Clicker);
        DynamicText.SetDynamic("Quality", qualityId, NumberFormat.Clicker);
        DynamicText.Push();
    }

    private void Slide()
    {
        var height = Easing.PowerEase(Rect.Pivot.Y, IsActive ? 1 : 0, SlidePower, SlideSpeed * Clock.UnscaledFrameTime);
        Rect.Pivot = Rect.Pivot with { Y = height };
        if (UIPlay.Instance is { } hud)
            hud.rectTransform.OffsetMax = hud.rectTransform.OffsetMax with { Y = Rect.OffsetMin.Y };
        if (height <= 0 && !IsActive)
            SceneObject.Active = false;
    }
}
