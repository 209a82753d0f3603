namespace Kelmora;

/// <summary>Everything that can be damaged and is neither soldier nor zombie.</summary>
[StandIn]
public class TargetablesSystem : Component;
