namespace Kelmora.Gui;

partial class GUIManager
{
    /// <summary>Lets the topmost manager or page that can go back do so; returns false when there is none.</summary>
    public virtual bool SendBack() => SendBackToSubManagers() || SendBackToActive();

    public bool SendBackToSubManagers()
    {
        for (var i = _subManagers.Count - 1; i >= 0; i--)
        {
            if (i < _subManagers.Count && _subManagers[i].IsLive && _subManagers[i].SendBack())
                return true;
        }
        return false;
    }

    public bool SendBackToActive() => Active.IsAlive() && Active.SendBack();

    /// <summary>Adds or removes a manager below this one.</summary>
    public void RegisterSubManager(GUISubManager manager, bool enable)
    {
        if (!enable)
        {
            _subManagers.Remove(manager);
            return;
        }
        var index = 0;
        while (index < _subManagers.Count && Compare(_subManagers[index], manager) < 0)
            index++;
        _subManagers.Insert(index, manager);
    }

    private static int Compare(GUISubManager a, GUISubManager b) =>
        a.SortingOrder != b.SortingOrder ? a.SortingOrder.CompareTo(b.SortingOrder)
        : a.Transform.SiblingIndex.CompareTo(b.Transform.SiblingIndex);
}
