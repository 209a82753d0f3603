using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>The icon of something on a <see cref="UIMiniMap"/>. A click leads there.</summary>
public sealed class UIMapItem : Button, IUIItem<object>
{
    /// <summary>How many pixels a pointer has to move for a pull.</summary>
    private const float PullLength = 40;

    public Image? Icon;

    public UIMiniMap? Map { get; private set; }
    public object Item { get; private set; } = null!;

    public void Initialise(object item)
    {
        Item = item;
        SceneObject.Active = true;
    }

    /// <summary>Takes the first image below it.</summary>
    public void PullIcon()
    {
        foreach (var child in Transform)
            if (child.SceneObject.GetBelow<Image>(includeOff: true) is { } image)
            {
                Icon = image;
                return;
            }
    }

    /// <summary>Who tries to pull the map along wants to go nowhere else.</summary>
    public override void OnPointerClick(PointerEvent pointer)
    {
        if (!IsPull(pointer))
            base.OnPointerClick(pointer);
    }

    internal static bool IsPull(PointerEvent pointer) => Vector2.Distance(pointer.Position, pointer.PressPosition) >= PullLength;

    protected override void OnCreate()
    {
        Map = GetAbove<UIMiniMap>();
        Clicked += Select;
    }

    private void Select() => Map?.SelectItem(this);
}
