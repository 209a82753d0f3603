using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Persistence;

namespace Kelmora.Menus;

/// <summary>
/// Where the player leaves the game for its saves and settings. The world rests meanwhile. The manager on its object shows the pages of the menu; what
/// stands around them makes room as they ask by <see cref="RegisterRequireLayout"/>.
/// </summary>
public class UIMainMenu : UIPage, IGUIRestsWorld
{
    private const string DefaultLayout = "Default";
    private const float FadeDuration = 0.2f;
    private const float LayoutDuration = 0.4f;
    private const float LayoutPower = 3;

    /// <summary>Shows "UserName", "LogCue" and "UserId".</summary>
    public DynamicText DynamicText = new();

    /// <summary>Fades the menu.</summary>
    public CanvasGroup? Group;

    /// <summary>What lies over the land otherwise; it fades as the menu comes.</summary>
    public CanvasGroup[] Covered = [];

    /// <summary>On which it opens.</summary>
    public UIPage? MainPage;

    /// <summary>Holds "Default", and what the pages ask for.</summary>
    public UILayoutCapture? LayoutCapture;

    public AudioClipBundle? Sound_Activate;
    public AudioClipBundle? Sound_Deactivate;

    private readonly List<string> _requiredLayouts = [];
    // In the menu's own time: that of the game stands still.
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

    /// <summary>Fades before it goes.</summary>
    public override void Deactivate()
    {
        MainPage?.Manager?.Active?.NavigateAway();
        Deactivate_NoDisable();
    }

    /// <summary>Asks for an arrangement, or lets go of it. The latest that anybody still asks for holds.</summary>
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
            // What is on its way out is in nobody's way.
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
