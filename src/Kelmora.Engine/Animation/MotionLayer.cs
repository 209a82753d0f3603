namespace Kelmora.Engine.Animation;

/// <summary>
/// States of which one is shown at a time. A later layer covers the earlier ones, on the parts that its clips move.
/// </summary>
public sealed class MotionLayer
{
    internal MotionLayer(string name, float weight)
    {
        Name = name;
        Weight = weight;
    }

    public string Name { get; }

    /// <summary>How much the layer covers the ones below at the start, 0 to 1.</summary>
    public float Weight { get; }

    internal List<MotionState> States { get; } = [];
    internal List<MotionChange> Changes { get; } = [];

    /// <summary>
    /// Adds a state; the layer starts in the first one added. A state without a clip leaves all parts to the layers
    /// below.
    /// </summary>
    public MotionState State(string name, AnimationClip? clip = null, string tag = "")
    {
        var state = new MotionState(name, tag).Show(clip);
        States.Add(state);
        return state;
    }

    /// <summary>
    /// Adds a change between two states. Where several changes are possible, the one that was added first is taken.
    /// </summary>
    public MotionChange Change(MotionState from, MotionState to, float seconds = 0.12f) => Add(new(from, to, seconds));

    /// <summary>
    /// Adds a change that is possible from any state. Its trigger also restarts the target state itself; a switch that
    /// stays on doesn't.
    /// </summary>
    public MotionChange ChangeFromAny(MotionState to, float seconds = 0.12f) => Add(new(null, to, seconds));

    internal MotionState? Find(int nameHash)
    {
        foreach (var state in States)
            if (state.NameHash == nameHash)
                return state;
        return null;
    }

    private MotionChange Add(MotionChange change)
    {
        Changes.Add(change);
        return change;
    }
}
