using Kelmora.Engine.Animation;

namespace Kelmora.Content.Models;

/// <summary>Makes clips out of poses.</summary>
public static class BodyClips
{
    /// <param name="pose">The pose at a way through the clip, 0 to 1.</param>
    public static AnimationClip Make(string name, float length, bool loops, Func<float, BodyPose> pose, float stride = 0)
    {
        var clip = new AnimationClip(name, length, loops) { Stride = stride };
        pose = Remember(clip, pose);
        clip.Move(nameof(Bone.Hips), share => pose(share).HipPlace);
        return AddTurns(clip, pose, Bone.Hips, Bone.Tail);
    }

    /// <summary>Makes a clip that moves only the upper body, and leaves the legs and the position alone.</summary>
    public static AnimationClip MakeUpper(string name, float length, bool loops, Func<float, BodyPose> pose)
    {
        var clip = new AnimationClip(name, length, loops);
        return AddTurns(clip, Remember(clip, pose), Bone.Chest, Bone.RightElbow);
    }

    /// <summary>Eases out from one pose into the next, each at its second.</summary>
    public static Func<float, BodyPose> Through(float length, params (float Time, BodyPose Pose)[] poses) => share =>
    {
        var time = share * length;
        for (var i = 0; i < poses.Length; i++)
            if (time < poses[i].Time)
            {
                if (i == 0)
                    return poses[0].Pose;
                var t = (time - poses[i - 1].Time) / (poses[i].Time - poses[i - 1].Time);
                return BodyPose.Mix(poses[i - 1].Pose, poses[i].Pose, 1 - (1 - t) * (1 - t));
            }
        return poses[^1].Pose;
    };

    /// <summary>Computes the poses of a clip only once, because each joint asks for all of them.</summary>
    private static Func<float, BodyPose> Remember(AnimationClip clip, Func<float, BodyPose> pose)
    {
        var last = clip.StepCount - 1;
        var poses = new BodyPose[last + 1];
        for (var i = 0; i <= last; i++)
            poses[i] = pose(i / (float)last);
        return share => poses[(int)MathF.Round(share * last)];
    }

    private static AnimationClip AddTurns(AnimationClip clip, Func<float, BodyPose> pose, Bone first, Bone last)
    {
        for (var bone = first; bone <= last; bone++)
        {
            var joint = bone;
            clip.Turn(joint.ToString(), share => pose(share).TurnOf(joint));
        }
        return clip;
    }
}
