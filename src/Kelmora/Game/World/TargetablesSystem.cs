namespace Kelmora;

/// <summary>Everything that can be damaged and is neither soldier nor zombie.</summary>
public class TargetablesSystem : Component;
