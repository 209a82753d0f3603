/*
 * Keeps a toggle in step with whether the hero wears one item. A click runs Choose, which passes
 * the change to the customizer; OnItemRegistered brings changes made elsewhere back through
 * Refresh. Both OnEnable and Refresh set the toggle without its event, since otherwise the answer
 * would run Choose again.
 */
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Rendering;

namespace Kelmora.Menus;

/// <summary>
/// One item in a <see cref="UIPlayerCustomizerCategoryGrid"/>. Putting it on takes off what was worn in its place.
/// </summary>
public class UIPlayerCustomizerCategoryGridItem : Component, IUIItem<CustomizableItem>
{
    /// <summary>The text "Name".</summary>
    public DynamicText DynamicText = new();

    public Toggle? Toggle;

    private UIPlayerCustomizer? _customizerUI;

    public UIPlayerCustomizer? CustomizerUI => _customizerUI ??= GetAbove<UIPlayerCustomizer>();
    public CustomizableItem Item { get; private set; } = null!;

    public void Initialise(CustomizableItem item)
    {
        Item = item;
        SceneObject.Active = true;
        DynamicText.SetDynamic("Name", item.Name);
        DynamicText.Push();
        Toggle?.Changed += Choose;
    }

    public void ToggleEnabled() => Toggle?.IsOn = !Toggle.IsOn;

    protected override void OnEnable()
    {
        if (CustomizerUI is null)
            return;
        // The item may have changed while this row was disabled and not listening, so its state is
        // read anew.
        Toggle?.SetWithoutEvent(CustomizerUI.GetItemEnabled(Item));
        CustomizerUI.OnItemRegistered += Refresh;
    }

    protected override void OnDisable() => CustomizerUI?.OnItemRegistered -= Refresh;

    private void Refresh(CustomizableItem item, bool isOn)
    {
        if (ReferenceEquals(item, Item))
            Toggle?.SetWithoutEvent(isOn);
    }

    private void Choose(bool isOn)
    {
        // Conflicting items have to come off before this one goes on.
        if (isOn)
            CustomizerUI?.ClearConflictItem(Item);
        CustomizerUI?.SetItemEnabled(Item, isOn);
    }
}
