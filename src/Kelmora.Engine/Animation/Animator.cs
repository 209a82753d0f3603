namespace Kelmora.Engine.Animation;

/// <summary>
/// Moves the parts below its object by the states of a controller. Parameters and states that the controller doesn't
/// know are ignored. Marks of the clips are told to <see cref="IAnimationEvents"/> on the same object, after the parts
/// have moved.
/// </summary>
[FrameOrder(EngineOrders.Animators)]
public sealed partial class Animator : Component, IAnimator
{
    private const int MostParts = 16;
    private const int MostRoundsTold = 4;

    private static JointPose[] _pose = new JointPose[64];
    private static JointPose[] _part = new JointPose[64];

    private readonly List<(IAnimationEvents Listener, string Name, int Value)> _due = [];
    private AnimatorLayer[] _layers = [];
    private float[] _values = [];
    private JointPose[][] _lastPoses = [];

    // Copied with the object, because a copy of a moving figure can't find out how its parts stand at rest.
    [Authored] private Transform?[] _joints = [];
    [Authored] private JointPose[] _rest = [];
    [Authored] private AnimatorController? _controller;
    [Authored] private AnimatorController? _boundTo;
    private AnimatorController? _running;

    /// <summary>True to run by real time, for figures that are shown while the game is paused.</summary>
    public bool IsUnscaled;

    /// <summary>
    /// True when no other figure is seen beside this one: standing animations then start at their beginning, not at a
    /// moment that differs from figure to figure.
    /// </summary>
    public bool IsAlone;

    public float Speed = 1;

    /// <summary>
    /// The states and parameters to run. After a change, states and parameters that the new controller also has go on
    /// as they were.
    /// </summary>
    public AnimatorController? Controller
    {
        get => _controller;
        set => _controller = value;
    }

    public IReadOnlyList<AnimatorParameter> Parameters => _controller?.Parameters ?? [];

    /// <summary>
    /// The seconds at which standing animations start. They differ between figures, so that a crowd doesn't move in
    /// step.
    /// </summary>
    private float OwnMoment => IsAlone ? 0 : InstanceId * 7.3f % 60;

    public int LayerCount => _controller?.Layers.Count ?? 0;

    public float GetLayerWeight(int layer) => Knows(layer) ? _layers[layer].Weight : 0;

    public void SetLayerWeight(int layer, float weight)
    {
        if (Knows(layer))
            _layers[layer].Weight = Scalar.Clamp01(weight);
    }

    public AnimatorState GetCurrentState(int layer)
    {
        if (!Knows(layer))
            return default;
        ref readonly var now = ref _layers[layer];
        return now.Last is { } last ? Describe(last, now.LastTime) : Describe(now.State, now.Time);
    }

    public AnimatorState GetNextState(int layer) =>
        Knows(layer) && _layers[layer].IsFading ? Describe(_layers[layer].State, _layers[layer].Time) : default;

    /// <summary>
    /// Shows a state at once, without a fade. With layer -1, it is played in the first layer that has the state.
    /// </summary>
    public void Play(string state, int layer = -1, float time = 0) => CrossFade(AnimatorHash.Of(state), 0, layer, time);

    public void CrossFade(string state, float seconds, int layer = -1) => CrossFade(AnimatorHash.Of(state), seconds, layer);

    public void CrossFade(int stateHash, float seconds, int layer = -1, float time = 0)
    {
        if (!Start())
            return;
        for (var i = 0; i < _layers.Length; i++)
            if ((layer < 0 || layer == i) && _running!.Layers[i].Find(stateHash) is { } state)
            {
                Enter(i, state, seconds, time);
                return;
            }
    }

    /// <summary>Lets some seconds pass, and moves the parts at once.</summary>
    public void Evaluate(float seconds)
    {
        if (!Start())
            return;
        for (var i = 0; i < _layers.Length; i++)
        {
            FollowChanges(i);
            Advance(i, seconds);
        }
        Pose();
        Tell();
    }

    protected override void OnFrame() => Evaluate((IsUnscaled ? Clock.UnscaledFrameTime : Clock.FrameTime) * Speed);

    private static AnimatorState Describe(MotionState? state, double time) =>
        state is null ? default : new(state.Name, state.NameHash, state.Tag, (float)time);

    private bool Knows(int layer) => Start() && (uint)layer < (uint)_layers.Length;

    /// <summary>Takes over a controller that was newly set. Returns false when there is none.</summary>
    private bool Start()
    {
        if (ReferenceEquals(_running, _controller))
            return _running is not null;
        var (before, values, layers) = (_running, _values, _layers);
        _running = _controller;
        if (_running is null)
        {
            _values = [];
            _layers = [];
            return false;
        }
        _values = new float[_running.Parameters.Count];
        for (var i = 0; i < _values.Length; i++)
        {
            var known = before?.IndexOf(_running.Parameters[i].NameHash) ?? -1;
            _values[i] = known >= 0 ? values[known] : _running.DefaultOf(i);
        }
        _layers = new AnimatorLayer[_running.Layers.Count];
        for (var i = 0; i < _layers.Length; i++)
        {
            var layer = _running.Layers[i];
            _layers[i].Weight = i < layers.Length ? layers[i].Weight : layer.Weight;
            _layers[i].Told = -1;
            if (i < layers.Length && layers[i].State is { } state && layer.Find(state.NameHash) is { } same)
            {
                _layers[i].State = same;
                _layers[i].Time = layers[i].Time;
                _layers[i].Told = layers[i].Told;
            }
            else if (layer.States.Count > 0)
            {
                _layers[i].State = layer.States[0];
                _layers[i].Seconds = OwnMoment;
            }
        }
        Bind();
        return true;
    }

    private void FollowChanges(int index)
    {
        ref readonly var layer = ref _layers[index];
        foreach (var change in _running!.Layers[index].Changes)
        {
            var isSame = ReferenceEquals(change.To, layer.State);
            if (change.From is { } from ? !ReferenceEquals(from, layer.State) : isSame && !HasTrigger(change))
                continue;
            if (change.WaitsForEnd && layer.Time < 1 || !Holds(change))
                continue;
            foreach (var condition in change.Conditions)
                if (_running.IndexOf(condition.Hash) is >= 0 and var parameter && _running.IsTrigger(parameter))
                    _values[parameter] = 0;
            Enter(index, change.To, change.Seconds, 0);
            return;
        }
    }

    private bool Holds(MotionChange change)
    {
        foreach (var condition in change.Conditions)
        {
            var value = _running!.IndexOf(condition.Hash) is >= 0 and var parameter ? _values[parameter] : 0;
            if (!(value > condition.Above && value < condition.Below))
                return false;
        }
        return true;
    }

    private bool HasTrigger(MotionChange change)
    {
        foreach (var condition in change.Conditions)
            if (_running!.IndexOf(condition.Hash) is >= 0 and var parameter && _running.IsTrigger(parameter))
                return true;
        return false;
    }

    private void Enter(int index, MotionState state, float seconds, float time)
    {
        ref var layer = ref _layers[index];
        var left = layer.State;
        if (seconds > 0 && left is not null)
        {
            // The present pose is what fades out, so that a new change may interrupt one that is still fading.
            Pose(index, _pose);
            _pose.AsSpan(0, _joints.Length).CopyTo(_lastPoses[index]);
            layer.Last = left;
            layer.LastTime = layer.Time;
            layer.Faded = 0;
            layer.FadeSeconds = seconds;
        }
        else
            layer.Last = null;
        layer.State = state;
        layer.Time = time;
        layer.Seconds = OwnMoment;
        layer.Told = -1;
        if (left is not null)
            foreach (var listener in left.Listeners)
                listener.OnStateExit(this, index);
        foreach (var listener in state.Listeners)
            listener.OnStateEnter(this, index);
    }

    private void Advance(int index, float seconds)
    {
        ref var layer = ref _layers[index];
        if (layer.Last is not null)
        {
            layer.Faded += seconds;
            if (layer.Faded >= layer.FadeSeconds)
                layer.Last = null;
            else
                layer.LastTime += seconds * layer.Last.Speed / Math.Max(layer.Last.Parts.Count > 0 ? layer.Last.Parts[0].Clip.Length : 1, 1e-3f);
        }
        if (layer.State is not { } state)
            return;
        layer.Seconds += seconds;
        Span<float> weights = stackalloc float[MostParts];
        var main = Weigh(state, weights);
        if (main < 0)
        {
            layer.Time += seconds;
            return;
        }
        layer.Time += seconds * state.Speed * RoundsPerSecond(state, weights);
        NoteMarks(ref layer, state.Parts[main].Clip);
    }

    /// <summary>
    /// Rounds per second of a state. Walking clips follow the speed of the walk, all others follow time.
    /// </summary>
    private float RoundsPerSecond(MotionState state, ReadOnlySpan<float> weights)
    {
        float length = 0, stride = 0;
        for (var i = 0; i < state.Parts.Count; i++)
        {
            length += state.Parts[i].Clip.Length * weights[i];
            stride += state.Parts[i].Clip.Stride * weights[i];
        }
        var byTime = 1 / MathF.Max(length, 1e-3f);
        if (stride <= 1e-3f)
            return byTime;
        var speed = new Vector2(GetFloat(state.AcrossHash), GetFloat(state.AlongHash)).Length();
        return speed / (stride * MathF.Max(Transform.WorldScale.Y, 1e-3f));
    }

    private void NoteMarks(ref AnimatorLayer layer, AnimationClip clip)
    {
        if (clip.MarkList.Count > 0)
        {
            var first = Math.Max((long)Math.Floor(Math.Max(layer.Told, 0)), (long)Math.Floor(layer.Time) - MostRoundsTold);
            for (var round = first; round <= layer.Time && (round == 0 || clip.IsLooping); round++)
                foreach (var mark in clip.MarkList)
                {
                    var at = round + mark.Time / Math.Max(clip.Length, 1e-3);
                    if (at <= layer.Told || at > layer.Time)
                        continue;
                    foreach (var component in SceneObject.ComponentList)
                        if (component is IAnimationEvents listener && !component.IsDestroyed)
                            _due.Add((listener, mark.Name, mark.Value));
                }
        }
        layer.Told = layer.Time;
    }

    private void Tell()
    {
        if (_due.Count == 0)
            return;
        // A listener may start another state and so add marks to this list, which rules out foreach.
        for (var i = 0; i < _due.Count; i++)
            try { _due[i].Listener.OnAnimationEvent(_due[i].Name, _due[i].Value); }
            catch (Exception error) { Log.Exception(error, this); }
        _due.Clear();
    }
}
