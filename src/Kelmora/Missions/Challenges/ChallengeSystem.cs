using Kelmora.Foundation;
using Kelmora.ScriptingV2;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>Counts what the player does in a whole game, and keeps the challenges based on these counts up to date.</summary>
public partial class ChallengeSystem : SystemBase, ISerializable, IValueContainer
{
    /// <summary>The challenges, in the order in which they are listed.</summary>
    public Challenge[] Challenges = [];

    private int _changes;

    /// <summary>Raised with the damage that a bursting Bloomer did to the squad.</summary>
    public event Action<int>? OnBloomerDmg;

    /// <summary>Raised with what made a sleeper sit down, and the sleeper's id.</summary>
    public event Action<GenericTarget, uint>? OnZombieKilled;

    /// <summary>Raised when a challenge reaches its next tier.</summary>
    public event Action<Challenge>? OnChallengeProgress;

    /// <summary>Raised at most once a frame, when any count has changed.</summary>
    public event Action? OnAnyStatChanged;

    public StatisticsData Statistics { get; } = new();

    public override void Initialise(World world)
    {
        base.Initialise(world);
        Statistics.ZombiesKilled = new uint[world.ZombieSystem?.Templates.Length ?? 0];
        for (var i = 0; i < Challenges.Length; i++)
            Challenges[i].Initialise(this, i);
    }

    /// <summary>The values that scripts may ask for.</summary>
    public virtual EvalVariable GetValue(ref TextParser name) =>
        name.Match("ZombiesKilled") ? (float)Statistics.TotalZombiesKilled : EvalVariable.Invalid;

    public void NotifyStatChange() => _changes++;

    public void NotifyChallengeProgress(Challenge challenge) => OnChallengeProgress.Each(listener => listener(challenge));

    /// <summary>Updates the challenges when anything was counted since the last time.</summary>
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
