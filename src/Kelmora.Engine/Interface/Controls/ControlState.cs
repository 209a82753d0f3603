/*
 * Names a control's states; Disabled wins over Pressed, Pressed over Hovered.
 */
namespace Kelmora.Engine.Interface;

public enum ControlState { Normal, Hovered, Pressed, Disabled }
