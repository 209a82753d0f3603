namespace Kelmora;

/// <summary>The words that scripts have for this game.</summary>
public class Scripting : Component;
