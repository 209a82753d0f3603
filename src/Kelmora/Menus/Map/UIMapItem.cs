using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>The icon of an object on a <see cref="UIMiniMap"/>. A click shows the object.</summary>
public sealed class UIMapItem : Button, IUIItem<object>
{
    /// <summary>The number of pixels that the pointer has to move for a drag.</summary>
    private const float PullLength = 40;

    public Image? Icon;

    public UIMiniMap? Map { get; private set; }
    public object Item { get; private set; } = null!;

    public void Initialise(object item)
    {
        Item = item;
        SceneObject.Active = true;
    }

    /// <summary>Uses the first image below this object as the icon.</summary>
    public void PullIcon()
    {
        foreach (var child in Transform)
            if (child.SceneObject.GetBelow<Image>(includeOff: true) is { } image)
            {
                Icon = image;
                return;
            }
    }

    /// <summary>Ignores a click that ends a drag, because the player only tried to move the map.</summary>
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
