using Kelmora.Foundation;
using Kelmora.ScriptingV2;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>Counts what the player does in the whole of the game, and keeps the challenges that are made of it up to date.</summary>
public partial class ChallengeSystem : SystemBase, ISerializable, IValueContainer
{
    /// <summary>In the order in which they are listed.</summary>
    public Challenge[] Challenges = [];

    private int _changes;

    /// <summary>Told of the damage.</summary>
    public event Action<int>? OnBloomerDmg;

    /// <summary>Told of who did it, and of whom.</summary>
    public event Action<GenericTarget, uint>? OnZombieKilled;

    /// <summary>A challenge came to its next tier.</summary>
    public event Action<Challenge>? OnChallengeProgress;

    /// <summary>Told once a frame at most.</summary>
    public event Action? OnAnyStatChanged;

    public StatisticsData Statistics { get; } = new();

    public override void Initialise(World world)
    {
        base.Initialise(world);
        Statistics.ZombiesKilled = new uint[world.ZombieSystem?.Templates.Length ?? 0];
        for (var i = 0; i < Challenges.Length; i++)
            Challenges[i].Initialise(this, i);
    }

    /// <summary>What scripts may ask.</summary>
    public virtual EvalVariable GetValue(ref TextParser name) =>
        name.Match("ZombiesKilled") ? (float)Statistics.TotalZombiesKilled : EvalVariable.Invalid;

    public void NotifyStatChange() => _changes++;

    public void NotifyChallengeProgress(Challenge challenge) => OnChallengeProgress.Each(listener => listener(challenge));

    /// <summary>Brings the challenges up to date when anything was counted since the last time.</summary>
    public void PushChallengeStats()
    {
        if (_changes == 0)
            return;
        _changes = 0;
        foreach (var challenge in Challenges)
            challenge.UpdateProgress();
        OnAnyStatChanged.Each(static listener => listener());
    }

    protected override void OnFrame() => PushChallengeStats();

    protected override void OnDispose()
    {
        foreach (var challenge in Challenges)
            challenge.Release();
    }
}
