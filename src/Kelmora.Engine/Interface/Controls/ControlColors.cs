namespace Kelmora.Engine.Interface;

/// <summary>
/// The colours by which a control's own colours are multiplied in each state. Values above 1 make them lighter.
/// </summary>
public readonly record struct ControlColors(Color Normal, Color Hovered, Color Pressed, Color Disabled)
{
    public static ControlColors Default { get; } = new(Color.White, new(1.25f, 1.25f, 1.25f), new(0.8f, 0.8f, 0.8f), new(0.6f, 0.6f, 0.6f, 0.5f));

    public Color Of(ControlState state) => state switch
    {
        ControlState.Hovered => Hovered,
        ControlState.Pressed => Pressed,
        ControlState.Disabled => Disabled,
        _ => Normal,
    };
}
