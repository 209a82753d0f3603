using Kelmora.Zombies;

namespace Kelmora.Content.Places;

/// <summary>Everything that sleepers do, and what they do next. The horde's parts look some of it up by name.</summary>
internal sealed class HordeHabits
{
    private const float WanderDistance = 20;

    private readonly ZSystem _registry;
    private int _next;

    public HordeHabits(ZSystem registry)
    {
        _registry = registry;
        // Idle comes first: it is what is done when nothing else is said.
        var idle = Add<ZB_Idle>("Idle");
        var wander = Add<ZB_Wander>("Wander");
        var aggressive = Add<ZB_Aggressive>("Aggressive");
        var attack = Add<ZB_Attack>("Attack");
        var knockback = registry.Knockback = Add<ZB_Knockback>("Knockback");
        var stunned = Add<ZB_Stunned>("Stunned");
        Add<ZB_Death>("Death");
        Emerge = Add<ZB_Emerge>("Emerge");
        var burrow = Add<ZB_Burrow>("Burrow");
        var pathfind = Add<ZB_Pathfind>("Pathfind");
        DirectorPath = Add<ZB_DirectorPath>("DirectorPath");
        Add<ZB_Docile>("Docile");

        (idle.BehaviourWander, idle.BehaviourAggressive, idle.BehaviourAttack) = (wander, aggressive, attack);
        (wander.BehaviourIdle, wander.BehaviourAggressive, wander.BehaviourAttack) = (idle, aggressive, attack);
        wander.MaxWanderDistance = WanderDistance;
        (aggressive.BehaviourAttack, aggressive.NextBehaviour) = (attack, idle);
        attack.NextBehaviour = knockback.NextBehaviour = aggressive;
        (stunned.BehaviourAggressive, stunned.BehaviourAttack) = (aggressive, attack);
        Emerge.NextBehaviour = pathfind.DefaultNextBehaviour = pathfind.DefaultFailBehaviour = idle;
        (DirectorPath.BehaviourHostile, DirectorPath.BehaviourTermination, DirectorPath.BehaviourPathing) = (aggressive, burrow, pathfind);
    }

    public ZB_Emerge Emerge { get; }
    public ZB_DirectorPath DirectorPath { get; }

    private T Add<T>(string name) where T : ZombieBehaviourSystem, new()
    {
        var habit = new SceneObject(name, _registry.SceneObject).Add<T>();
        habit.BehaviourId = _next++;
        return habit;
    }
}
