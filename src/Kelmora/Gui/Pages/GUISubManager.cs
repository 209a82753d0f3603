using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>A manager within another: back requests reach it from there while it is switched on.</summary>
public class GUISubManager : GUIManager
{
    private const int MostSteps = 10;

    /// <summary>After a back request that closed its last page, lets others answer the same request too.</summary>
    public bool DeferIfNoActive;

    /// <summary>While one of its pages is open, wheel, keys and edges of the screen are not for what lies below.</summary>
    public bool CoversHands;

    /// <summary>Space, Enter and a click into a box press the button of its page, if there is but one.</summary>
    public bool GoesOn;

    /// <summary>Higher ones are asked first.</summary>
    public int SortingOrder;

    private GUIManager? _parentManager;

    /// <summary>Its own, or one of a manager within it.</summary>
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
        // Its first page, or none, is where it rests.
        if (Active == Entry || !SendBackToActive())
            return false;
        return !DeferIfNoActive || Active is not null;
    }

    /// <summary>Goes back until the first page is open.</summary>
    public void RevertActive()
    {
        for (var step = 0; step < MostSteps && Active != Entry; step++)
            SendBackToActive();
    }

    /// <summary>What has only just come was not meant.</summary>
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
