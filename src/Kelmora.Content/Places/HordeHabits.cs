/*
 * Creates the behaviours of the horde below the registry's object, then links them by who follows
 * whom. The constructor does both in turn, because the links form circles, such as idle to wander
 * and back, and need both ends to exist. Four behaviours are kept as properties for other code to
 * use.
 */
using Kelmora.Foundation;
using Kelmora.Zombies;

namespace Kelmora.Content.Places;

/// <summary>
/// The behaviours of sleepers, and which one follows another. Parts of the horde find some of them by name.
/// </summary>
internal sealed class HordeHabits
{
    private const float WanderDistance = 20;

    private readonly ZSystem _registry;
    /// <summary>
    /// The next id. Ids follow the order of the Add calls: Idle is 0, Wander 1, Docile 11. A
    /// behaviour added in between shifts all later ids.
    /// </summary>
    private int _next;

    public HordeHabits(ZSystem registry)
    {
        _registry = registry;
        // Idle comes first, because it is the behaviour when no other is named.
        var idle = Add<ZB_Idle>("Idle", "snore");
        var wander = Add<ZB_Wander>("Wander", "murmur");
        var aggressive = Add<ZB_Aggressive>("Aggressive", "hm");
        var attack = Attack = Add<ZB_Attack>("Attack", "grumble");
        // The registry also gets this one directly, besides the links below.
        var knockback = registry.Knockback = Add<ZB_Knockback>("Knockback", "yawn");
        var stunned = Add<ZB_Stunned>("Stunned", "yawn");
        Add<ZB_Death>("Death");
        Emerge = Add<ZB_Emerge>("Emerge", "gets up");
        var burrow = Burrow = Add<ZB_Burrow>("Burrow", "gets up");
        var pathfind = Add<ZB_Pathfind>("Pathfind", "murmur");
        DirectorPath = Add<ZB_DirectorPath>("DirectorPath", "murmur");
        Add<ZB_Docile>("Docile", "snore");

        idle.BehaviourWander = wander;
        idle.BehaviourAggressive = aggressive;
        idle.BehaviourAttack = attack;
        wander.BehaviourIdle = idle;
        wander.BehaviourAggressive = aggressive;
        wander.BehaviourAttack = attack;
        wander.MaxWanderDistance = WanderDistance;
        aggressive.BehaviourAttack = attack;
        aggressive.NextBehaviour = idle;
        // Both lead back to aggressive, whose own next behaviour is idle, so a sleeper calms down
        // by way of aggressive.
        attack.NextBehaviour = knockback.NextBehaviour = aggressive;
        stunned.BehaviourAggressive = aggressive;
        stunned.BehaviourAttack = attack;
        // A path that fails ends in idle just like one that succeeds.
        Emerge.NextBehaviour = pathfind.DefaultNextBehaviour = pathfind.DefaultFailBehaviour = idle;
        DirectorPath.BehaviourHostile = aggressive;
        // The end of a director's path leads to burrowing, not to idle.
        DirectorPath.BehaviourTermination = burrow;
        DirectorPath.BehaviourPathing = pathfind;
    }

    public ZB_Emerge Emerge { get; }
    public ZB_Burrow Burrow { get; }
    public ZB_Attack Attack { get; }
    public ZB_DirectorPath DirectorPath { get; }

    /// <param name="sound">The sound of sleepers with this behaviour.</param>
    private T Add<T>(string name, string? sound = null) where T : ZombieBehaviourSystem, new()
    {
        var habit = new SceneObject(name, _registry.SceneObject).Add<T>();
        habit.BehaviourId = _next++;
        // Without a sound name, as for Death, no bundle is looked up and Sounds is null.
        habit.Sounds = sound is null ? null : Assets.Find<AudioClipBundle>(sound);
        return habit;
    }
}
