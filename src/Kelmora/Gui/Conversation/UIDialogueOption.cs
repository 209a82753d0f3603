namespace Kelmora.Gui;

/// <summary>An answer to choose. Its button calls <see cref="Select"/>.</summary>
public class UIDialogueOption : Component, IUIItem<string>
{
    /// <summary>The text with the placeholder "Text".</summary>
    public DynamicText DynamicText = new();

    public UIDialogueTemplate? TemplateUI { get; private set; }

    public virtual string Item { get; private set; } = "";

    public virtual void Initialise(string item)
    {
        Item = item;
        DynamicText.SetDynamic("Text", item);
        DynamicText.Push();
        SceneObject.Active = true;
    }

    public void Select() => TemplateUI?.NotifySelection(this);

    protected override void OnCreate() => TemplateUI = GetAbove<UIDialogueTemplate>();
}
