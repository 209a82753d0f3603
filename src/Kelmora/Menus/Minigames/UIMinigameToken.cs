/*
 * Stores a number and tints the image white or blue; Initialise leaves the tint alone, so
 * SetEnabled must be called to set it.
 */
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>A token, or an empty place for one.</summary>
public class UIMinigameToken : Component, IUIItem<int>
{
    private static readonly Color Empty = new(0, 0.5f, 1);

    public Image? Image;

    public int Item { get; private set; }

    public void Initialise(int item)
    {
        Item = item;
        SceneObject.Active = true;
    }

    public void SetEnabled(bool enable) => Image?.Color = enable ? Color.White : Empty;
}
