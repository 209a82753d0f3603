using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>A manager below another one, which lets this one go back first while it is live.</summary>
public class GUISubManager : GUIManager
{
    private const int MostSteps = 10;

    /// <summary>True when others may go back as well, after this manager has closed its last page.</summary>
    public bool DeferIfNoActive;

    /// <summary>
    /// True when an open page of this manager keeps the wheel, the keys and the screen's edges from moving the view.
    /// </summary>
    public bool CoversHands;

    /// <summary>True when space, Enter and a click on a box press the button of the page, if it has only one.</summary>
    public bool GoesOn;

    /// <summary>Managers with a higher order go back first.</summary>
    public int SortingOrder;

    private GUIManager? _parentManager;

    /// <summary>True while a page of this manager, or of one below it, is open.</summary>
    public bool HasOpenPage
    {
        get
        {
            if (!IsLive)
                return false;
            if (Active is not null)
                return true;
            for (var i = 0; i < SubManagers.Count; i++)
                if (SubManagers[i].HasOpenPage)
                    return true;
            return false;
        }
    }

    public override bool SendBack()
    {
        if (SendBackToSubManagers())
            return true;
        // On its entry page, or without any page, there is nothing to go back from.
        if (Active == Entry || !SendBackToActive())
            return false;
        return !DeferIfNoActive || Active is not null;
    }

    /// <summary>Goes back until the entry page is open.</summary>
    public void RevertActive()
    {
        for (var step = 0; step < MostSteps && Active != Entry; step++)
            SendBackToActive();
    }

    /// <summary>
    /// Presses the only button of the open page, unless that opened too recently for the player to have seen it.
    /// </summary>
    public void GoOn()
    {
        if (!GoesOn || Active is null || Active.TimeSinceActivation < PointerSystem.SeeingSeconds)
            return;
        var buttons = new List<Button>();
        Active.SceneObject.GetBelow(buttons);
        if (buttons is [var only])
            only.Click();
    }

    protected override void OnEnable() => JoinParent();
    protected override void OnDisable() => LeaveParent();

    protected override void OnParentChanged()
    {
        LeaveParent();
        JoinParent();
    }

    private void JoinParent()
    {
        _parentManager = Transform.Parent?.SceneObject.GetAbove<GUIManager>();
        _parentManager?.RegisterSubManager(this, true);
    }

    private void LeaveParent()
    {
        _parentManager?.RegisterSubManager(this, false);
        _parentManager = null;
    }
}
