namespace Kelmora.Engine.Interface;

/// <summary>
/// A press on its object, or on anything below it, doesn't change the selection. An open pop-up so stays open while the
/// player closes something that came up over it.
/// </summary>
public sealed class SelectionKeeper : Component;
