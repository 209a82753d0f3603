namespace Kelmora.Engine.Interface;

/// <summary>
/// A press on its object, or on anything below it, leaves selected what is: a pop-up stays open while the player
/// presses away what came in between.
/// </summary>
public sealed class SelectionKeeper : Component;
