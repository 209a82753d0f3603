namespace Kelmora.Engine.Interface;

/// <summary>One below the other.</summary>
public sealed class VerticalLayout() : LineLayout(1);
