namespace Kelmora.Engine.Sound;

/// <summary>
/// The volumes of the game: groups of sounds under a master, levels that the player sets by name, and snapshots that
/// change several groups at once. The player's level and the snapshot's are multiplied, so neither overwrites the
/// other.
/// </summary>
public sealed class AudioMixer : Asset
{
    private readonly List<AudioMixerGroup> _groups = [];
    private readonly Dictionary<string, AudioMixerLevel> _levels = [];
    private AudioMixerSnapshot? _current;
    private double _blendStart;
    private float _blendSeconds;

    public AudioMixer(string name = "Mixer")
    {
        Name = name;
        Master = AddGroup("Master");
    }

    public AudioMixerGroup Master { get; }

    public AudioMixerGroup AddGroup(string name)
    {
        var group = new AudioMixerGroup(this, name);
        _groups.Add(group);
        return group;
    }

    /// <summary>Adds a level in decibels that is read and set by name, and controls the given groups.</summary>
    public void Expose(string name, params ReadOnlySpan<AudioMixerGroup> groups)
    {
        var level = new AudioMixerLevel();
        _levels.Add(name, level);
        foreach (var group in groups)
            group.Level = level;
    }

    /// <param name="levels">The decibels for each group; other groups keep their normal volume.</param>
    public AudioMixerSnapshot AddSnapshot(string name, params ReadOnlySpan<(AudioMixerGroup Group, float Decibels)> levels)
    {
        var snapshot = new AudioMixerSnapshot(this, name);
        foreach (var (group, decibels) in levels)
            snapshot.Gains[group] = Decibels.ToGain(decibels);
        return snapshot;
    }

    public bool TryGetLevel(string name, out float decibels)
    {
        var found = _levels.TryGetValue(name, out var level);
        decibels = found ? level!.Decibels : 0;
        return found;
    }

    /// <summary>Sets a level. Returns false when the mixer has none of this name.</summary>
    public bool SetLevel(string name, float decibels)
    {
        if (!_levels.TryGetValue(name, out var level))
            return false;
        level.Decibels = decibels;
        return true;
    }

    internal void Blend(AudioMixerSnapshot snapshot, float seconds)
    {
        var now = Audio.Time;
        foreach (var group in _groups)
            group.BlendFrom = SnapshotGain(group, now);
        _current = snapshot;
        _blendStart = now;
        _blendSeconds = seconds;
    }

    internal float GainOf(AudioMixerGroup group, double now)
    {
        var gain = Master.OwnGain * SnapshotGain(Master, now);
        return group == Master ? gain : gain * group.OwnGain * SnapshotGain(group, now);
    }

    private float SnapshotGain(AudioMixerGroup group, double now)
    {
        var target = _current is null ? 1 : _current.Gains.GetValueOrDefault(group, 1);
        var passed = now - _blendStart;
        return passed >= _blendSeconds ? target : float.Lerp(group.BlendFrom, target, (float)passed / _blendSeconds);
    }
}
