namespace Kelmora.Engine.Interface;

/// <summary>Arranges the objects below it side by side.</summary>
public sealed class HorizontalLayout() : LineLayout(0);
