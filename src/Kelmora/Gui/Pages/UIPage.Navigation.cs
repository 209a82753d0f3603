namespace Kelmora.Gui;

partial class UIPage
{
    /// <summary>Goes from this page to another, which will lead back here. Null only closes this page.</summary>
    public void NavigateTo(UIPage? page) => NavigateTo(page, changePrevious: true);

    public void NavigateTo(UIPage? page, bool changePrevious)
    {
        if (page is not null && changePrevious && page != this)
            page.SetPreviousPage(this);
        GUIManager.PerformTransition(Manager, this, page);
    }

    /// <summary>Opens this page in place of the one that its manager shows.</summary>
    public void NavigateToSelf()
    {
        if (IsActive || Manager is not { } owner)
            return;
        var active = owner.Active;
        if (active != this)
            SetPreviousPage(active);
        GUIManager.PerformTransition(owner, active, this);
    }

    /// <summary>Leaves this page as the <see cref="GUIManager.BackAction"/> of its manager says.</summary>
    public void NavigateAway()
    {
        var owner = Manager;
        switch (owner?.BackAction ?? GUIManager.BackActions.Previous)
        {
            case GUIManager.BackActions.None or GUIManager.BackActions.Entry:
                NavigateTo(owner!.Entry);
                break;
            case GUIManager.BackActions.Previous when IsActive:
                NavigateTo(PreviousPage, changePrevious: false);
                break;
        }
    }

    public void NavigateBack() => AttemptNavigateToPrevious();

    public bool AttemptNavigateToPrevious()
    {
        if (!IsActive)
            return false;
        NavigateTo(PreviousPage, changePrevious: false);
        return true;
    }

    public bool AttemptNavigateToSelf()
    {
        if (IsActive)
            return false;
        NavigateToSelf();
        return true;
    }

    public void ToggleSelf()
    {
        if (IsActive)
            NavigateAway();
        else
            NavigateToSelf();
    }

    /// <summary>Replaces this page by another, which leads back to where this one did.</summary>
    public void NavigateSwap(UIPage page)
    {
        var previous = PreviousPage;
        NavigateTo(page);
        page.PreviousPage = previous;
    }

    /// <summary>
    /// Goes back from this page, as the player wants to; returns false when there is nothing to go back to.
    /// </summary>
    public virtual bool SendBack()
    {
        var owner = Manager;
        switch (owner?.BackAction ?? GUIManager.BackActions.Previous)
        {
            case GUIManager.BackActions.Previous:
                return AttemptNavigateToPrevious();
            case GUIManager.BackActions.Entry when owner!.Entry != this:
                NavigateTo(owner.Entry);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Sets the page that going back leads to, unless that would lead round in a circle.</summary>
    public void SetPreviousPage(UIPage? previous)
    {
        var at = previous;
        for (var step = 0; step < LongestChain && at is not null && at != this; step++)
            at = at.PreviousPage;
        if (at != this)
            PreviousPage = previous;
    }
}
