namespace Kelmora.Engine.Interface;

/// <summary>Side by side.</summary>
public sealed class HorizontalLayout() : LineLayout(0);
