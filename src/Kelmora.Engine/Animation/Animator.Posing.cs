/*
 * Turns the states of the layers into the placement of the joints. Start calls Bind for a newly
 * set controller; Evaluate then has Sample read single clips, Pose(int, JointPose[]) mix a layer's
 * clips and its fade, and Pose() lay the layers over the rest placement. Cover says how far a
 * joint's pose counts over what lies below, with 0 where no clip moves it. The scratch arrays
 * _pose and _part are static, so their contents last only until the next pose is computed.
 */
namespace Kelmora.Engine.Animation;

public partial class Animator
{
    /// <summary>Finds the parts that the controller's clips move, and remembers their placement at rest.</summary>
    private void Bind()
    {
        var paths = _running!.Joints;
        if (!ReferenceEquals(_boundTo, _running))
        {
            // The old joints return to rest first, or the loop below could record a moment of the
            // old movement as the new rest.
            for (var i = 0; i < _joints.Length; i++)
                if (_joints[i] is { } joint)
                    Put(joint, _rest[i]);
            _joints = new Transform?[paths.Count];
            _rest = new JointPose[paths.Count];
            for (var i = 0; i < paths.Count; i++)
                if ((_joints[i] = ClipTrack.Find(Transform, paths[i])) is { } joint)
                    _rest[i] = new() { Turn = joint.LocalRotation, Place = joint.LocalPosition, Size = joint.LocalScale };
            _boundTo = _running;
        }
        _lastPoses = new JointPose[_layers.Length][];
        for (var i = 0; i < _layers.Length; i++)
            _lastPoses[i] = new JointPose[paths.Count];
        if (_pose.Length < paths.Count)
        {
            _pose = new JointPose[paths.Count * 2];
            _part = new JointPose[paths.Count * 2];
        }
    }

    private static void Put(Transform joint, in JointPose pose)
    {
        joint.LocalRotation = pose.Turn;
        joint.LocalPosition = pose.Place;
        joint.LocalScale = pose.Size;
    }

    /// <summary>
    /// Fills in how much each clip of a state counts for the present parameters. Returns the index of the heaviest
    /// clip, or -1 for a state without clips.
    /// </summary>
    private int Weigh(MotionState state, Span<float> weights)
    {
        var count = state.Parts.Count;
        if (count == 0)
            return -1;
        if (count == 1)
        {
            weights[0] = 1;
            return 0;
        }
        state.Weigh(new(GetFloat(state.AcrossHash), GetFloat(state.AlongHash)), weights);
        var main = 0;
        for (var i = 1; i < count; i++)
            if (weights[i] > weights[main])
                main = i;
        return main;
    }

    private void Pose()
    {
        Span<JointPose> sum = stackalloc JointPose[_joints.Length];
        _rest.CopyTo(sum);
        for (var i = 0; i < _layers.Length; i++)
        {
            // The first layer counts fully, whatever its Weight, because only the rest placement
            // lies below it.
            var weight = i == 0 ? 1 : _layers[i].Weight;
            if (weight <= 0)
                continue;
            Pose(i, _pose);
            for (var j = 0; j < sum.Length; j++)
                if (_pose[j].Cover > 0)
                    sum[j].Blend(_pose[j], _pose[j].Cover * weight);
        }
        // Joints that no layer moves are written too, so they return to rest when a state that
        // moved them ends.
        for (var j = 0; j < sum.Length; j++)
            if (_joints[j] is { } joint)
                Put(joint, sum[j]);
    }

    /// <summary>Computes the pose of a single layer, without the layers below it.</summary>
    private void Pose(int index, JointPose[] into)
    {
        ref readonly var layer = ref _layers[index];
        var count = _joints.Length;
        for (var j = 0; j < count; j++)
            into[j] = _rest[j] with { Cover = 0 };
        if (layer.State is { } state)
        {
            Span<float> weights = stackalloc float[MostParts];
            Weigh(state, weights);
            var sum = 0f;
            for (var i = 0; i < state.Parts.Count; i++)
            {
                if (weights[i] <= 0)
                    continue;
                sum += weights[i];
                // True for the first clip that counts: it goes straight into the result, with
                // nothing to mix yet.
                if (sum == weights[i])
                {
                    Sample(state, i, layer, into);
                    continue;
                }
                for (var j = 0; j < count; j++)
                    _part[j] = _rest[j] with { Cover = 0 };
                Sample(state, i, layer, _part);
                for (var j = 0; j < count; j++)
                {
                    // Dividing by the sum so far makes a running mean. Weights 0.5, 0.25 and 0.25
                    // blend the second clip by 1/3 and the third by 1/4, which leaves the first
                    // its half.
                    into[j].Blend(_part[j], weights[i] / sum);
                    into[j].Cover = float.Lerp(into[j].Cover, _part[j].Cover, weights[i] / sum);
                }
            }
        }
        if (!layer.IsFading)
            return;
        var share = layer.Faded / layer.FadeSeconds;
        // Starts the fade fast and ends it gently: half the time gives a share of 0.75.
        share = 1 - (1 - share) * (1 - share);
        var last = _lastPoses[index];
        for (var j = 0; j < count; j++)
        {
            var cover = float.Lerp(last[j].Cover, into[j].Cover, share);
            if (cover <= 0)
                continue;
            var mixed = last[j];
            // A joint that only the new state moves has cover 0.25 at share 0.25, and the weight
            // is 0.25 / 0.25 = 1. It takes the new pose whole, and only its cover fades in.
            mixed.Blend(into[j], share * into[j].Cover / cover);
            mixed.Cover = cover;
            into[j] = mixed;
        }
    }

    private void Sample(MotionState state, int part, in AnimatorLayer layer, JointPose[] into)
    {
        var clip = state.Parts[part].Clip;
        // Time counts rounds, so clips of different lengths stay in step: 1.25 rounds of a looping
        // 2-second clip is 2.5 seconds, share 0.25. Clips without a stride in a walking state use
        // Seconds, since Time there can follow the walking speed and would stop with it.
        var share = clip.ShareAt(state.Walks && clip.Stride == 0 ? layer.Seconds : layer.Time * clip.Length);
        var joints = _running!.JointsOf(clip);
        for (var i = 0; i < joints.Length; i++)
        {
            var track = clip.Tracks[i];
            var value = track.At(share);
            ref var pose = ref into[joints[i]];
            pose.Cover = 1;
            switch (track.Kind)
            {
                case ClipTrack.Kinds.Turn: pose.Turn = new(value.X, value.Y, value.Z, value.W); break;
                case ClipTrack.Kinds.Place: pose.Place = value.AsVector3(); break;
                default: pose.Size = value.AsVector3(); break;
            }
        }
    }
}
