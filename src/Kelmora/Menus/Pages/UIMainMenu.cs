using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Persistence;

namespace Kelmora.Menus;

/// <summary>
/// The main menu, with the pages for saves and settings. The world rests while it is open. Its pages call <see
/// cref="RegisterRequireLayout"/> to move what stands around them out of their way.
/// </summary>
public class UIMainMenu : UIPage, IGUIRestsWorld
{
    private const string DefaultLayout = "Default";
    private const float FadeDuration = 0.2f;
    private const float LayoutDuration = 0.4f;
    private const float LayoutPower = 3;

    /// <summary>The texts "UserName", "LogCue" and "UserId".</summary>
    public DynamicText DynamicText = new();

    /// <summary>Fades the menu.</summary>
    public CanvasGroup? Group;

    /// <summary>What lies over the land while the menu is closed. It fades out while the menu fades in.</summary>
    public CanvasGroup[] Covered = [];

    /// <summary>The page with which the menu opens.</summary>
    public UIPage? MainPage;

    /// <summary>The layout "Default", and those that pages require.</summary>
    public UILayoutCapture? LayoutCapture;

    public AudioClipBundle? Sound_Activate;
    public AudioClipBundle? Sound_Deactivate;

    private readonly List<string> _requiredLayouts = [];
    // When the layout last changed, in the time of the menu, because the game's time stands still.
    private double? _layoutChanged;
    private string? _greeting;
    private string? _greeted;

    public GUISubManager? SubManager { get; private set; }

    public override void Activate()
    {
        base.Activate();
        if (MainPage is { IsActive: true })
            MainPage.NavigateAway();
        MainPage?.NavigateToSelf();
        if (Group is not null)
            Group.Alpha = 0;
    }

    /// <summary>Fades the menu before it is switched off.</summary>
    public override void Deactivate()
    {
        MainPage?.Manager?.Active?.NavigateAway();
        Deactivate_NoDisable();
    }

    /// <summary>Requires a layout, or no longer. The latest layout that is required is used.</summary>
    public void RegisterRequireLayout(string name, bool enable)
    {
        if (LayoutCapture?.GetLayout(name) is null)
            return;
        if (enable)
            _requiredLayouts.Add(name);
        else if (_requiredLayouts.LastIndexOf(name) is >= 0 and var last)
            _requiredLayouts.RemoveAt(last);
        _layoutChanged = Clock;
    }

    public void BeginLogin() => GamesService.Login(silent: false);
    public void BeginLogout() => GamesService.Logout();

    public void ToggleLogin()
    {
        if (GamesService.IsLoggedIn)
            BeginLogout();
        else
            BeginLogin();
    }

    protected override void OnCreate()
    {
        SubManager = Get<GUISubManager>();
        if (SubManager is not null)
            SubManager.OnNavigation += PlayNavigation;
    }

    protected override void OnAfterFrame()
    {
        ShowAccount();
        MoveLayout();
        Fade();
    }

    private void PlayNavigation(UIPage? oldPage, UIPage? newPage)
    {
        if (oldPage != newPage)
            (oldPage?.Manager is not { LastNavigation: not GUIManager.NavigationDirection.Forward } ? Sound_Activate : Sound_Deactivate).PlayOrNull();
    }

    private void ShowAccount()
    {
        var name = GamesService.IsLoggedIn ? GamesService.Username : null;
        if (_greeting is null || _greeted != name)
        {
            _greeted = name;
            _greeting = name is null ? "Login" : $"Logout\n{name}";
        }
        DynamicText.SetDynamic("UserName", GamesService.Username);
        DynamicText.SetDynamic("LogCue", _greeting);
        DynamicText.SetDynamic("UserId", Game.Instance?.Networking?.UserId ?? "");
        DynamicText.Push();
    }

    private void Fade()
    {
        var step = Group is null ? 1 : Easing.StatefulPowerInOut(TimeSinceState, ClockDT, FadeDuration);
        if (Group is not null)
        {
            Group.Alpha += Scalar.Clamp01(step) * ((IsActive ? 1 : 0) - Group.Alpha);
            // While the menu fades out, it no longer catches clicks.
            Group.BlocksHits = IsActive;
            foreach (var covered in Covered)
                covered.Alpha = 1 - Group.Alpha;
        }
        if (!IsActive && step >= 1)
            Disable();
    }

    private void MoveLayout()
    {
        if (_layoutChanged is not { } since || LayoutCapture is null)
            return;
        var step = Easing.StatefulPowerInOut(LayoutDuration, LayoutPower).Evaluate((float)(Clock - since), ClockDT);
        LayoutCapture.Apply(_requiredLayouts.Count > 0 ? _requiredLayouts[^1] : DefaultLayout, step);
        if (step >= 1)
            _layoutChanged = null;
    }
}
