namespace Kelmora.Gui;

partial class GUIManager
{
    /// <summary>The player wants to go back: whoever is on top answers. False when nobody does.</summary>
    public virtual bool SendBack() => SendBackToSubManagers() || SendBackToActive();

    public bool SendBackToSubManagers()
    {
        for (var i = subManagers.Count - 1; i >= 0; i--)
        {
            if (i < subManagers.Count && subManagers[i].IsLive && subManagers[i].SendBack())
                return true;
        }
        return false;
    }

    public bool SendBackToActive() => Active.IsAlive() && Active.SendBack();

    /// <summary>Takes in a manager below this one, or lets it go.</summary>
    public void RegisterSubManager(GUISubManager manager, bool enable)
    {
        if (!enable)
        {
            subManagers.Remove(manager);
            return;
        }
        var index = 0;
        while (index < subManagers.Count && Compare(subManagers[index], manager) < 0)
            index++;
        subManagers.Insert(index, manager);
    }

    private static int Compare(GUISubManager a, GUISubManager b) =>
        a.SortingOrder != b.SortingOrder ? a.SortingOrder.CompareTo(b.SortingOrder)
        : a.Transform.SiblingIndex.CompareTo(b.Transform.SiblingIndex);
}
