using System.Globalization;
using Kelmora.Persistence;
using Kelmora.WorldLogic;

namespace Kelmora.Missions;

/// <summary>Something to do again and again: a count, and tiers that it reaches one after the other.</summary>
public partial class Challenge : Asset, GamesService.IOnLoginCallback
{
    /// <summary>The id of the achievement in the games service; null when it is not known there.</summary>
    public string? ServiceAchievementId;

    public DisplayData Display = new();

    /// <summary>What is counted.</summary>
    public WorldValue? Statistic;

    /// <summary>The tiers. Each asks for more than the one before.</summary>
    public TierData[] Tiers = [];

    [NotAuthored] public ProgressData Progress;

    private int _toldPercent;

    /// <summary>Raised when the next tier is reached.</summary>
    public event Action<Challenge>? OnTaskChanged;

    public ChallengeSystem? System { get; private set; }

    /// <summary>The index among the challenges.</summary>
    public int Index { get; private set; }

    /// <summary>The index of the tier that is worked on; the number of tiers when all are reached.</summary>
    public int CurrentTask => Progress.TaskId;

    public bool IsComplete => Progress.TaskId >= Tiers.Length;
    public bool IsStarted => Tiers.Length == 1 ? Progress.Progress > 0 : Progress.TaskId > 0;

    /// <summary>Starts the challenge for a game. What was reached before follows from what is counted.</summary>
    public virtual void Initialise(ChallengeSystem system, int index)
    {
        Release();
        System = system;
        Index = index;
        Progress = default;
        _toldPercent = 0;
        Statistic?.OnValueChanged += NotifyValueChanged;
        UpdateProgress();
        if (!string.IsNullOrEmpty(ServiceAchievementId))
            GamesService.RegisterOnLogin(this, true, prewarm: true);
    }

    /// <summary>Called when the game in which the challenge counts is over.</summary>
    public void Release()
    {
        if (System is null)
            return;
        System = null;
        Statistic?.OnValueChanged -= NotifyValueChanged;
        GamesService.RegisterOnLogin(this, false);
    }

    /// <summary>Goes on to the first tier that is not reached yet, past several if need be.</summary>
    public void UpdateProgress()
    {
        var before = Progress.TaskId;
        while (!IsComplete)
        {
            Progress.Progress = Statistic?.GetValue() ?? 0;
            Progress.Capacity = Tiers[Progress.TaskId].Count;
            if (Progress.Progress < Progress.Capacity)
                break;
            Progress.TaskId++;
        }
        if (Progress.TaskId == before)
            return;
        OnTaskChanged.Each(listener => listener(this));
        System?.NotifyChallengeProgress(this);
    }

    /// <summary>The share of the last tier that is done, from 0 to 1.</summary>
    public float GetNetProgress() => Tiers.Length == 0 ? 0 : Math.Clamp((float)Progress.Progress / Tiers[^1].Count, 0, 1);

    /// <summary>The share of the way from the last tier to the present one that is done, from 0 to 1.</summary>
    public float GetCurrentTierProgress()
    {
        if (IsComplete)
            return 1;
        var previous = Progress.TaskId > 0 ? Tiers[Progress.TaskId - 1].Count : 0;
        return (float)(Progress.Progress - previous) / (Tiers[Progress.TaskId].Count - previous);
    }

    /// <summary>Says what is counted, and how far that has come.</summary>
    public string DescribeProgress() =>
        Display.Description.Replace("{{Count}}", string.Create(CultureInfo.InvariantCulture, $"{Progress.Progress:N0} of {Progress.Capacity:N0}"));

    /// <summary>Says how much is missing for the next tier.</summary>
    public string DescribeNextTier() =>
        IsComplete ? "All its cups are yours."
            : string.Create(CultureInfo.InvariantCulture, $"{Progress.Capacity - Progress.Progress:N0} more, and its next cup is yours.");

    /// <summary>The texts, with the numbers of a tier in them.</summary>
    public DisplayData GenerateDisplayForTier(int tier)
    {
        if (Tiers.Length == 0)
            return Display;
        var count = Tiers[Math.Clamp(tier, 0, Tiers.Length - 1)].Count;
        return Display with { Name = Fill(Display.Name), Description = Fill(Display.Description) };

        string Fill(string text) =>
            text.Replace("{{Count}}", count.ToString("N0", CultureInfo.InvariantCulture))
                .Replace("{{MaxCount}}", Tiers[^1].Count.ToString("N0", CultureInfo.InvariantCulture))
                .Replace("{{Level}}", $"{tier + 1}").Replace("{{Levels}}", $"{Tiers.Length}");
    }

    /// <summary>Tells the games service how much is done, in percent.</summary>
    public void PushState()
    {
        if (!GamesService.IsLoggedIn || string.IsNullOrEmpty(ServiceAchievementId) || Tiers.Length == 0)
            return;
        var progress = GetNetProgress() * 100;
        _toldPercent = (int)progress;
        Log.Message($"Writing progress for {Name} at {progress}");
        GamesService.SetAchievementProgress(ServiceAchievementId, progress);
    }

    public virtual void NotifyLoginResult(bool isSignedIn)
    {
        if (Progress.Progress > 0)
            PushState();
    }

    /// <summary>
    /// Updates the progress, and reports it at each whole percent only: a horde that falls changes the value many times a frame.
    /// </summary>
    private void NotifyValueChanged(WorldValue value)
    {
        UpdateProgress();
        if ((int)(GetNetProgress() * 100) != _toldPercent)
            PushState();
    }
}
