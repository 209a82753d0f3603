using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>A panel that only shows the name of its entity. Its buttons open pages of their own.</summary>
public class UICommandShowUI : UICommandPanel
{
    /// <summary>The text "Name".</summary>
    public DynamicText DynamicText = new();

    public override void InitialiseAndShow(Component? component)
    {
        base.InitialiseAndShow(component);
        DynamicText.SetDynamic("Name", component?.SceneObject.Name ?? "");
        DynamicText.Push();
    }
}
