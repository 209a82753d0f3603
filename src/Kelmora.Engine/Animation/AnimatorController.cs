namespace Kelmora.Engine.Animation;

/// <summary>
/// The parameters, layers and states of a kind of model, shared by all animators of that kind. It has to be complete
/// before the first animator runs it.
/// <code>
/// var door = new AnimatorController("Door").Add("Open", ParameterKind.Bool);
/// var layer = door.AddLayer("Door");
/// var shut = layer.State("Shut", shutClip);
/// var open = layer.State("Open", openClip);
/// layer.Change(shut, open).When("Open");
/// layer.Change(open, shut).Unless("Open");
/// </code>
/// </summary>
public sealed class AnimatorController : Asset
{
    private readonly List<AnimatorParameter> _parameters = [];
    private readonly List<ParameterKind> _kinds = [];
    private readonly List<float> _defaults = [];
    private Dictionary<AnimationClip, int[]>? _jointsOfClips;
    private readonly List<string> _joints = [];

    public AnimatorController(string name) => Name = name;

    public IReadOnlyList<AnimatorParameter> Parameters => _parameters;

    public List<MotionLayer> Layers { get; } = [];

    /// <summary>The paths of all parts that the controller's clips move.</summary>
    internal List<string> Joints
    {
        get
        {
            _ = _jointsOfClips ?? Number();
            return _joints;
        }
    }

    public AnimatorController Add(string parameter, ParameterKind kind, float value = 0)
    {
        _parameters.Add(new(parameter, AnimatorHash.Of(parameter)));
        _kinds.Add(kind);
        _defaults.Add(value);
        return this;
    }

    public MotionLayer AddLayer(string name, float weight = 1)
    {
        var layer = new MotionLayer(name, weight);
        Layers.Add(layer);
        return layer;
    }

    internal int IndexOf(int parameterHash)
    {
        for (var i = 0; i < _parameters.Count; i++)
            if (_parameters[i].NameHash == parameterHash)
                return i;
        return -1;
    }

    internal bool IsTrigger(int parameter) => _kinds[parameter] == ParameterKind.Trigger;
    internal float DefaultOf(int parameter) => _defaults[parameter];

    /// <summary>For each track of a clip, the index in <see cref="Joints"/> of the part that it moves.</summary>
    internal int[] JointsOf(AnimationClip clip) => (_jointsOfClips ?? Number())[clip];

    private Dictionary<AnimationClip, int[]> Number()
    {
        _jointsOfClips = [];
        foreach (var layer in Layers)
            foreach (var state in layer.States)
                foreach (var (clip, _) in state.Parts)
                {
                    if (_jointsOfClips.ContainsKey(clip))
                        continue;
                    var joints = new int[clip.Tracks.Count];
                    for (var i = 0; i < joints.Length; i++)
                    {
                        var path = clip.Tracks[i].Path;
                        joints[i] = _joints.IndexOf(path);
                        if (joints[i] < 0)
                        {
                            joints[i] = _joints.Count;
                            _joints.Add(path);
                        }
                    }
                    _jointsOfClips.Add(clip, joints);
                }
        return _jointsOfClips;
    }
}
