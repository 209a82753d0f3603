namespace Kelmora.Engine.Interface;

/// <summary>
/// A press anywhere on its object, except on a control, selects the object. A pop-up that closes when something else is
/// selected uses this to stay open when the player presses its background.
/// </summary>
public sealed class SelectionGround : Component;
