namespace Kelmora.Engine.Interface;

/// <summary>
/// A press anywhere on its object, beside the controls on it, selects the object: a pop-up that closes when something
/// else is selected stays open under the player's hand.
/// </summary>
public sealed class SelectionGround : Component;
