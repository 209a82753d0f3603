namespace Kelmora.Content.Models;

/// <summary>
/// The position of each joint relative to the one above it, for a figure that stands upright with hanging arms.
/// </summary>
public static class Skeleton
{
    public const float HipHeight = 0.84f;
    public const int BoneCount = (int)Bone.Tail + 1;

    private static readonly (Bone Above, Vector3 Place)[] Joints =
    [
        (Bone.Hips, new(0, HipHeight, 0)),
        (Bone.Hips, new(0, -0.04f, 0)),
        (Bone.Chest, new(0, 0.66f, 0)),
        (Bone.Chest, new(-0.39f, 0.56f, 0)),
        (Bone.LeftArm, new(0, -0.3f, 0)),
        (Bone.Chest, new(0.39f, 0.56f, 0)),
        (Bone.RightArm, new(0, -0.3f, 0)),
        (Bone.Hips, new(-0.15f, 0, 0)),
        (Bone.LeftLeg, new(0, -0.4f, 0)),
        (Bone.Hips, new(0.15f, 0, 0)),
        (Bone.RightLeg, new(0, -0.4f, 0)),
        // A thing that hangs down or stands up behind the head, such as a cap's tail or a feather.
        (Bone.Head, new(0, 0.5f, -0.08f)),
    ];

    /// <summary>The position of a joint in the upright figure.</summary>
    public static Vector3 PlaceOf(Bone bone)
    {
        var (above, place) = Joints[(int)bone];
        return bone == Bone.Hips ? place : PlaceOf(above) + place;
    }

    /// <summary>The joints as objects below a figure, by number.</summary>
    public static Transform[] Build(SceneObject figure)
    {
        var bones = new Transform[BoneCount];
        for (var i = 0; i < BoneCount; i++)
        {
            var (above, place) = Joints[i];
            bones[i] = new SceneObject(((Bone)i).ToString(), i == 0 ? figure : bones[(int)above].SceneObject).Transform;
            bones[i].LocalPosition = place;
        }
        return bones;
    }
}
