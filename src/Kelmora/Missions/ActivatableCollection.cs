namespace Kelmora.Missions;

/// <summary>A set of things to find or open, saved as bits.</summary>
[StandIn]
public class ActivatableCollection : Component
{
    public string? FileId;
    public ActivatableEntity[] Activatables = [];

    /// <summary>How many are activated now.</summary>
    public event Action<int>? OnProgressChanged;

    public int Progress { get; private set; }

    protected void SetProgress(int progress)
    {
        Progress = progress;
        OnProgressChanged?.Invoke(progress);
    }

    public virtual uint GeneratePackedInt() => 0;
    public virtual void RestorePackedInt(uint state) { }
}
