using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// Shows one of the pages below it at a time. All changes go through <see cref="PerformTransition"/>, which pages call.
/// When the player goes back, managers below this one are asked before its own page.
/// </summary>
/// <remarks>Build all pages but <see cref="Entry"/> switched off. With pages that move out, switch <see cref="AutoDisable"/> off.</remarks>
public partial class GUIManager : Component
{
    /// <summary>The page that is shown from the start.</summary>
    public UIPage? Entry;

    /// <summary>Which page follows when one is left.</summary>
    public BackActions BackAction = BackActions.Previous;

    /// <summary>Switches the manager's object off while no page is open.</summary>
    public bool AutoDisable = true;

    // In ascending order. The last one is asked first when the player goes back.
    private readonly List<GUISubManager> _subManagers = [];

    /// <summary>Raised after each transition, with the old page and the new one.</summary>
    public event Action<UIPage?, UIPage?>? OnNavigation;

    public enum BackActions
    {
        None = 0,
        Previous = 1,
        Entry = 2,
    }

    public enum NavigationDirection
    {
        None = 0,
        Forward = 1,
        Backward = 2,
    }

    public UIPage? Active { get; private set; }
    public UIPage? LastActive { get; private protected set; }
    public NavigationDirection LastNavigation { get; private set; }
    public IReadOnlyList<GUISubManager> SubManagers => _subManagers;

    /// <summary>Closes one page and opens another. Each of them, and the manager, can be null.</summary>
    public static void PerformTransition(GUIManager? manager, UIPage? oldPage, UIPage? newPage)
    {
        (oldPage, newPage) = (oldPage.IsAlive() ? oldPage : null, newPage.IsAlive() ? newPage : null);
        if (!manager.IsAlive())
            manager = null;
        manager?.NotifyTransitionBegin(oldPage, newPage);
        oldPage?.Deactivate();
        manager?.NotifyTransitionMidpoint(oldPage, newPage);
        // Code that awaited the old page may have opened another one already.
        if (manager is null || manager.Active == newPage)
            newPage?.Activate();
        manager?.NotifyTransitionEnd(oldPage, newPage);
    }

    protected virtual void NotifyTransitionBegin(UIPage? oldPage, UIPage? newPage)
    {
        LastNavigation = newPage is not null && newPage.PreviousPage == oldPage ? NavigationDirection.Forward : NavigationDirection.Backward;
        LastActive = Active;
        Active = newPage;
    }

    protected virtual void NotifyTransitionMidpoint(UIPage? oldPage, UIPage? newPage)
    {
        UpdateEnabledState();
        if (oldPage is IGUIRequire3D != newPage is IGUIRequire3D)
            GetAbove<GUIRoot>()?.RegisterRequire3D(newPage is IGUIRequire3D);
    }

    protected virtual void NotifyTransitionEnd(UIPage? oldPage, UIPage? newPage) => RaiseNavigation(oldPage, newPage);

    protected virtual void UpdateEnabledState()
    {
        if (Active is not null)
            SceneObject.Active = true;
        else if (AutoDisable)
            SceneObject.Active = false;
    }

    protected void RaiseNavigation(UIPage? oldPage, UIPage? newPage) => OnNavigation.Each(listener => listener(oldPage, newPage));

    /// <summary>Goes from the open page to <see cref="Entry"/>.</summary>
    public void RevertToEntry()
    {
        if (Active is not null && Active != Entry)
            Active.NavigateTo(Entry, changePrevious: false);
    }

    /// <summary>Sets whether the controls below react. The manager needs a canvas group for that.</summary>
    public void SetInteractive(bool interactable)
    {
        if (Get<CanvasGroup>() is { } group)
            group.Interactable = interactable;
    }

    protected override void OnCreate()
    {
        if (AutoDisable && LastNavigation == NavigationDirection.None && Entry is null && Active is null)
            SceneObject.Active = false;
    }

    protected override void OnFirstFrame()
    {
        if (LastNavigation != NavigationDirection.None)
            return;
        for (var i = 0; i < Transform.ChildCount; i++)
            if (Transform[i].SceneObject.Get<UIPage>() is { } page && page != Entry)
                page.SceneObject.Active = false;
        Entry?.Activate();
        Active = Entry;
        NotifyTransitionEnd(null, Entry);
    }
}
