namespace Kelmora.Hud;

/// <summary>Marks the chest among the models of a reveal.</summary>
public sealed class ChestAnimatorHelper : Component;
