using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>A panel that only names what it is open for; what else is on it opens pages of its own.</summary>
public class UICommandShowUI : UICommandPanel
{
    /// <summary>Shows "Name".</summary>
    public DynamicText DynamicText = new();

    public override void InitialiseAndShow(Component? component)
    {
        base.InitialiseAndShow(component);
        DynamicText.SetDynamic("Name", component?.SceneObject.Name ?? "");
        DynamicText.Push();
    }
}
