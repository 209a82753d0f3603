namespace Kelmora.Engine.Interface;

/// <summary>Arranges the objects below it one below the other.</summary>
public sealed class VerticalLayout() : LineLayout(1);
