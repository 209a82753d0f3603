using Kelmora.Foundation;

namespace Kelmora.Missions;

/// <summary>
/// Things to find or open that are counted together, and saved as the bits of one number. A thing that is added later has to
/// stand behind the others, or old saves would open the wrong doors.
/// </summary>
public class ActivatableCollection : Component, IActivatableListener, IFileId, ISerializable
{
    private const int MostMembers = 32;

    public string? FileId;

    /// <summary>A tag that scripts find the collection by; empty for none.</summary>
    public string VariableId = "";

    /// <summary>The bit of the first member.</summary>
    public int BaseBit;

    public ActivatableEntity[] Activatables = [];

    private readonly List<IActivatableCollectionListener> _listeners = [];
    private World? _world;

    /// <summary>Raised with the number of members that are activated now.</summary>
    public event Action<int>? OnProgressChanged;

    public event Action<IActivatable>? OnActivated;

    string? IFileId.FileId => FileId;

    public int Progress { get; private set; }

    public void RegisterListener(IActivatableCollectionListener listener, bool enable) => _listeners.AddRemove(listener, enable);

    public int CountProgress()
    {
        var count = 0;
        foreach (var member in Activatables)
            if (member.IsActivated)
                count++;
        return count;
    }

    public virtual uint GeneratePackedInt()
    {
        var (state, bit) = (0u, BaseBit);
        foreach (var member in Activatables)
            member.AppendState(ref state, ref bit);
        return state;
    }

    public virtual void RestorePackedInt(uint state)
    {
        var bit = BaseBit;
        foreach (var member in Activatables)
            member.ReadState(state, ref bit);
    }

    public virtual void Serialize(JBScope scope)
    {
        var state = scope.IsWriting ? GeneratePackedInt() : 0;
        if (scope.CanReadOrWrite() && scope.SerializeVariant(ref state))
            RestorePackedInt(state);
    }

    public virtual void NotifyActivated(IActivatable activatable)
    {
        var count = CountProgress();
        if (count == Progress)
            return;
        Progress = count;
        OnProgressChanged?.Invoke(count);
        OnActivated?.Invoke(activatable);
        WatcherList.Tell(_listeners, this, static (listener, collection) => listener.NotifyProgressChanged(collection));
    }

    public virtual void NotifyActivatedChanged(IActivatable activatable, bool activated) { }

    protected override void OnEnable()
    {
        if (BaseBit + Activatables.Length > MostMembers)
            Log.Error($"{Name} has more members than a save has room for", this);
        foreach (var member in Activatables)
            member.RegisterListener(this, true);
        Progress = CountProgress();
        _world = VariableId.Length > 0 ? GetAbove<World>() : null;
        _world?.RegisterOnInitialise(OnWorld, true);
    }

    protected override void OnDisable()
    {
        _world?.RegisterOnInitialise(OnWorld, false);
        _world = null;
        foreach (var member in Activatables)
            member.RegisterListener(this, false);
    }

    private void OnWorld(World world, bool enable)
    {
        if (world.VariablesSystem is not { } tags)
            return;
        if (enable)
            tags.SetTag(tags.RegisterCollectionObject(this), VariableId, true);
        else
            tags.DeregisterCollectionObject(this);
    }
}
