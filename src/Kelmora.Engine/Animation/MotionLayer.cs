namespace Kelmora.Engine.Animation;

/// <summary>States of which one is seen at a time. A later layer lies over the earlier ones, on the parts that its clips move.</summary>
public sealed class MotionLayer
{
    internal MotionLayer(string name, float weight)
    {
        Name = name;
        Weight = weight;
    }

    public string Name { get; }

    /// <summary>How much of the layer is seen at first.</summary>
    public float Weight { get; }

    internal List<MotionState> States { get; } = [];
    internal List<MotionChange> Changes { get; } = [];

    /// <summary>The first one is where the layer starts. One without a clip leaves the parts to the layers below.</summary>
    public MotionState State(string name, AnimationClip? clip = null, string tag = "")
    {
        var state = new MotionState(name, tag).Show(clip);
        States.Add(state);
        return state;
    }

    /// <summary>Earlier changes go before later ones.</summary>
    public MotionChange Change(MotionState from, MotionState to, float seconds = 0.12f) => Add(new(from, to, seconds));

    /// <summary>From any state. A trigger also restarts the state itself; a switch that stays on does not.</summary>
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
