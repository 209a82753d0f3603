using System.Globalization;
using Kelmora.Persistence;
using Kelmora.WorldLogic;

namespace Kelmora.Missions;

/// <summary>Something to do again and again: a count about the world, and tiers that it reaches one after the other.</summary>
public partial class Challenge : Asset, GamesService.IOnLoginCallback
{
    /// <summary>What the games service calls it; none when it is not known there.</summary>
    public string? ServiceAchievementId;

    public DisplayData Display = new();

    /// <summary>What is counted.</summary>
    public WorldValue? Statistic;

    /// <summary>Each asks for more than the one before.</summary>
    public TierData[] Tiers = [];

    [NotAuthored] public ProgressData Progress;

    private int _toldPercent;

    /// <summary>It came to its next tier.</summary>
    public event Action<Challenge>? OnTaskChanged;

    public ChallengeSystem? System { get; private set; }

    /// <summary>Its place among the challenges.</summary>
    public int Index { get; private set; }

    /// <summary>The tier that is worked on; when all are reached, as many as there are.</summary>
    public int CurrentTask => Progress.TaskId;

    public bool IsComplete => Progress.TaskId >= Tiers.Length;
    public bool IsStarted => Tiers.Length == 1 ? Progress.Progress > 0 : Progress.TaskId > 0;

    /// <summary>Begins anew: what was reached before follows from what is counted.</summary>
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

    /// <summary>The game that it counts in is over.</summary>
    public void Release()
    {
        if (System is null)
            return;
        System = null;
        Statistic?.OnValueChanged -= NotifyValueChanged;
        GamesService.RegisterOnLogin(this, false);
    }

    /// <summary>Goes on to the tier that is not reached yet, over several if need be.</summary>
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

    /// <summary>How much of the last tier is done, from 0 to 1.</summary>
    public float GetNetProgress() => Tiers.Length == 0 ? 0 : Math.Clamp((float)Progress.Progress / Tiers[^1].Count, 0, 1);

    /// <summary>How much of the way from the tier before to this one is done.</summary>
    public float GetCurrentTierProgress()
    {
        if (IsComplete)
            return 1;
        var previous = Progress.TaskId > 0 ? Tiers[Progress.TaskId - 1].Count : 0;
        return (float)(Progress.Progress - previous) / (Tiers[Progress.TaskId].Count - previous);
    }

    /// <summary>What is counted, and how far that has come.</summary>
    public string DescribeProgress() =>
        Display.Description.Replace("{{Count}}", string.Create(CultureInfo.InvariantCulture, $"{Progress.Progress:N0} of {Progress.Capacity:N0}"));

    /// <summary>What is still missing.</summary>
    public string DescribeNextTier() =>
        IsComplete ? "All its cups are yours."
            : string.Create(CultureInfo.InvariantCulture, $"{Progress.Capacity - Progress.Progress:N0} more, and its next cup is yours.");

    /// <summary>Its texts, with the numbers of a tier in them.</summary>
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

    /// <summary>Tells the games service how much of it is done, in percent.</summary>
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

    /// <summary>Tells each whole percent: a horde that falls changes the value many times a frame.</summary>
    private void NotifyValueChanged(WorldValue value)
    {
        UpdateProgress();
        if ((int)(GetNetProgress() * 100) != _toldPercent)
            PushState();
    }
}
