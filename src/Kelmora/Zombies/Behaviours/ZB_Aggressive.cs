namespace Kelmora.Zombies;

/// <summary>Lets a zombie run to where lures draw it, and attack what it meets.</summary>
public class ZB_Aggressive : ZombieBehaviourSystem
{
    private const float Sight = 6;
    private const float StillDrawn = 0.3f;
    private const float Radius = 1;
    private const float LureForce = 0.5f;
    private const float Arrived = 0.1f;

    // A zombie that has stood in a press for this many seconds stops running on the spot, and tries again about once a second.
    private const float Patience = 0.25f;

    public ZombieBehaviourSystem? BehaviourAttack;

    /// <summary>What a zombie does when nothing draws it any more.</summary>
    public ZombieBehaviourSystem? NextBehaviour;

    /// <summary>The kinds of target that are attacked.</summary>
    public ZTargetSystem.TargetTypes FlagsMask = ZTargetSystem.TargetTypes.All;

    // For each zombie, the seconds since it last got anywhere.
    private NativeList<float> _standing = new(512);

    public override void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        base.RegisterZombie(index, ref zombie, enable);
        if (!enable || ZombieSystem is null)
            return;
        ZombieSystem.GetVisualsInstance(index).PlayAnimation("Run");
        ZombieSystem.RequireTargetLocationArray(index)[index] = default;
        while (_standing.Length <= index)
            _standing.Add(0);
        _standing[index] = 0;
    }

    protected override void OnDispose()
    {
        base.OnDispose();
        _standing.Dispose();
    }

    protected override void OnUpdate(in WorldTime time)
    {
        if (zombies.Count == 0)
            return;
        var records = ZombieSystem!.Zombies.AsSpan();
        var destinations = ZombieSystem.RequireTargetLocationArray(0);
        var targets = ZombieTargetSystem!.Targets;
        var influence = new ZombieInfluenceMapInterface(ZombieMapSystem!.InfluenceMaps);
        var mover = CreateMover();
        var targeting = CreateTargeting();
        var random = CreateRandom(time);
        foreach (var index in zombies)
        {
            ref var zombie = ref records[index];
            if (!IsDue(index, zombie, time, out var seconds))
                continue;
            if (targets.IsNear(zombie.Position) && targets.GetNearestTarget(zombie.Position, Sight, FlagsMask) is >= 0 and var target)
            {
                Change(index, BehaviourAttack);
                mutables.SetTarget(index, target);
                continue;
            }
            ref var destination = ref destinations[index];
            ref var standing = ref _standing[index];
            if (destination == default && standing > Patience && random.Float() > seconds)
                continue;
            if (destination == default && influence.GetAggression(index, zombie) > StillDrawn)
                destination = targeting.GetTargetLocation(index, ref zombie, ref random, Radius, LureForce);
            if (destination == default)
            {
                Change(index, NextBehaviour);
                continue;
            }
            var speed = ZombieSystem.GetZombieTemplateData(zombie).Speed;
            var move = mover.PerformZombieMovement(index, ref zombie, destination, seconds * speed, Arrived);
            if (move.TargetId >= 0)
            {
                mutables.SetTarget(index, move.TargetId);
                Change(index, BehaviourAttack);
            }
            standing = move.IsPressed ? standing + seconds : 0;
            ZombieSystem.GetVisualsInstance(index).RequireAnimation(standing > Patience ? "Idle" : "Run");
            // A zombie that gets nowhere drops its goal: in a crowd it would turn back to a corner that it was pushed past.
            if (!move.IsValid || standing > Patience)
                destination = default;
        }
        CommitMutables();
    }
}
