using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Missions;

/// <summary>Things of one kind that are to be found, as the player counts them.</summary>
public class ActivatableDisplayCollection : Component, IActivatableCollectionListener, IActivatableListener
{
    /// <summary>The name by which scripts and screens find the collection.</summary>
    public string Id = "";

    public DisplayData Display = new();
    public ActivatableCollection[] Collections = [];

    /// <summary>Things that are counted in addition to those of the collections.</summary>
    public EActivatablePickup[] Items = [];

    /// <summary>When the counter is shown.</summary>
    public DisplayModes DisplayMode = DisplayModes.Auto;

    private TimedEvent<int> _progress;

    // The counter's own mode, and those that other code asks for.
    private List<DisplayModes>? _displayOverrides;

    /// <summary>When the counter is shown. If several modes are asked for, the highest one counts.</summary>
    public enum DisplayModes
    {
        None = 0,

        /// <summary>The counter appears with the first thing found, and disappears once all are found.</summary>
        Auto = 1,

        Always = 2,
    }

    public ActivatableDisplayCollections? Parent { get; private set; }

    public int Total { get; private set; }
    public int Progress => _progress.Value;
    public float TimeSinceProgress => _progress.TimeSinceEvent;
    public int Remaining => Total - Progress;
    public bool IsComplete => Progress >= Total;

    public virtual void Initiaise(ActivatableDisplayCollections parent)
    {
        Parent = parent;
        foreach (var collection in Collections)
            collection.RegisterListener(this, true);
        foreach (var item in Items)
            item.RegisterListener(this, true);
        UpdateStats();
    }

    public void UpdateStats()
    {
        var (total, progress) = (Items.Length, 0);
        foreach (var collection in Collections)
            (total, progress) = (total + collection.Activatables.Length, progress + collection.Progress);
        foreach (var item in Items)
            if (item.IsActivated)
                progress++;
        Total = total;
        if (progress != Progress)
            _progress.Set(progress);
    }

    public virtual bool GetIsDisplaying() => DisplayMode == DisplayModes.Always || DisplayMode == DisplayModes.Auto && Progress > 0 && Progress < Total;

    public virtual void RegisterDisplayOverride(DisplayModes mode, bool enable)
    {
        _displayOverrides ??= [DisplayMode];
        _displayOverrides.AddRemove(mode, enable);
        DisplayMode = DisplayModes.None;
        foreach (var wanted in _displayOverrides)
            if (wanted > DisplayMode)
                DisplayMode = wanted;
    }

    public virtual void NotifyProgressChanged(ActivatableCollection collection) => Parent?.MarkDirty(this);
    public virtual void NotifyActivated(IActivatable activatable) { }
    public virtual void NotifyActivatedChanged(IActivatable activatable, bool activated) => Parent?.MarkDirty(this);

    public struct DisplayData()
    {
        public string Name = "";
        public Sprite? Icon;

        /// <summary>Shown once all are found: what they are good for.</summary>
        public string Use = "";
    }
}
