using System.Runtime.InteropServices;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;

namespace Kelmora.Content.Models;

/// <summary>Builds figures out of stiff parts that hang on the joints of one skeleton.</summary>
public sealed class FigureMaker
{
    private static readonly Vector3 UsualChest = new(0.56f, 0.66f, 0.36f);

    private readonly ModelMaker _shapes;
    private readonly List<byte> _bones = [];
    private readonly List<byte> _dyes = [];
    private Bone _bone;
    private byte _dye;

    public FigureMaker(int seed = 1, float variation = 0.04f) => _shapes = new(seed) { Variation = variation };

    /// <summary>The solids that follow turn with a joint, and are placed from it.</summary>
    public ModelMaker On(Bone bone)
    {
        Close();
        _bone = bone;
        return _shapes.At(default);
    }

    /// <summary>
    /// Lets a crowd wear the parts that follow in several colours. Groups 1 and 2 change independently; 0 keeps its
    /// colour.
    /// </summary>
    public FigureMaker Dyed(int group)
    {
        Close();
        _dye = (byte)group;
        return this;
    }

    /// <summary>Adds the usual body.</summary>
    /// <param name="chest">The size of the chest, if it isn't the usual one.</param>
    public FigureMaker Body(Outfit outfit, Vector3? chest = null)
    {
        Coat(outfit, chest).Hands(outfit, chest).Legs(outfit).Head(outfit);
        return outfit.IsAsleep ? this : this.Nape(outfit.Hair);
    }

    /// <summary>Adds chest and sleeves.</summary>
    public FigureMaker Coat(Outfit outfit, Vector3? chest = null)
    {
        var size = chest ?? UsualChest;
        var thick = ThicknessOf(size);
        Dyed(outfit.Dye).On(Bone.Chest).With(outfit.Chest).Box(new Vector3(0, size.Y / 2, 0), size, 0, 1.12f);
        for (var side = -1; side <= 1; side += 2)
        {
            On(side < 0 ? Bone.LeftArm : Bone.RightArm).With(outfit.Sleeves)
                .Box(OutwardFor(size, side) + new Vector3(0, -0.14f, 0), new Vector3(0.17f * thick, 0.38f, 0.17f * thick));
            On(side < 0 ? Bone.LeftElbow : Bone.RightElbow).With(outfit.Forearms ?? outfit.Sleeves)
                .Box(OutwardFor(size, side) + new Vector3(0, -0.12f, 0), new Vector3(0.15f * thick, 0.3f, 0.15f * thick));
        }
        return Dyed(0);
    }

    public FigureMaker Hands(Outfit outfit, Vector3? chest = null)
    {
        var size = chest ?? UsualChest;
        for (var side = -1; side <= 1; side += 2)
            On(side < 0 ? Bone.LeftElbow : Bone.RightElbow).With(outfit.Skin)
                .Box(OutwardFor(size, side) + new Vector3(0, -0.34f, 0), new Vector3(0.2f * ThicknessOf(size)));
        return this;
    }

    /// <summary>Adds trousers and boots.</summary>
    public FigureMaker Legs(Outfit outfit)
    {
        for (var side = 0; side < 2; side++)
        {
            Dyed(outfit.Dye).On(Bone.LeftLeg + side * 2).With(outfit.Trousers).Box(new Vector3(0, -0.2f, 0), new Vector3(0.21f, 0.44f, 0.22f));
            On(Bone.LeftKnee + side * 2).With(outfit.Trousers * 0.93f).Box(new Vector3(0, -0.19f, 0), new Vector3(0.18f, 0.4f, 0.19f));
            Dyed(0).On(Bone.LeftKnee + side * 2).With(outfit.Boots).Box(new Vector3(0, -0.37f, 0.07f), new Vector3(0.21f, 0.14f, 0.36f));
        }
        return this;
    }

    public FigureMaker Head(Outfit outfit)
    {
        On(Bone.Head).With(outfit.Skin).Box(new Vector3(0, 0.25f, 0), new Vector3(0.46f, 0.48f, 0.44f), 0.12f);
        for (var side = -1; side <= 1; side += 2)
            _shapes.With(Outfit.Boot).Box(new Vector3(side * 0.11f, 0.26f, 0.215f), outfit.IsAsleep ? new(0.12f, 0.035f, 0.03f) : new(0.06f, 0.09f, 0.03f));
        return this;
    }

    /// <summary>The mesh of the upright figure, with its bones.</summary>
    public Mesh BuildMesh(string name)
    {
        Close();
        var mesh = _shapes.Build(name);
        var positions = mesh.Positions.ToArray();
        var weights = new BoneWeights[positions.Length];
        for (var i = 0; i < positions.Length; i++)
        {
            positions[i] += Skeleton.PlaceOf((Bone)_bones[i]);
            weights[i] = new(_bones[i]);
        }
        mesh.SetPositions(positions);
        mesh.SetBoneWeights(weights);
        if (_dyes.Exists(dye => dye > 0))
            mesh.SetTexCoords(0, _dyes.ConvertAll(dye => new Vector2(dye, 0)).ToArray());
        var poses = new Matrix[Skeleton.BoneCount];
        for (var i = 0; i < poses.Length; i++)
            poses[i] = Matrix.Moved(-Skeleton.PlaceOf((Bone)i));
        mesh.BindPoses = poses;
        return mesh;
    }

    /// <summary>A template with skeleton, animator, and places named "Head", "Chest", "RightHand", "WeaponFirePivot", "LeftFoot" and "RightFoot".</summary>
    /// <param name="reach">How far before the hand a weapon ends.</param>
    public SceneObject Build(string name, AnimatorController controller, float scale = 1, float reach = 0.8f)
    {
        var figure = new SceneObject(name);
        figure.Transform.LocalScale = new(scale);
        figure.Add<Animator>().Controller = controller;
        var bones = Skeleton.Build(figure);
        var hand = new SceneObject("RightHand", bones[(int)Bone.RightElbow].SceneObject);
        hand.Transform.LocalPosition = new(0, -0.34f, 0);
        // A thing in the hand points along the arm.
        hand.Transform.LocalRotation = Turn.Euler(90, 0, 0);
        new SceneObject("WeaponFirePivot", hand).Transform.LocalPosition = new(0, 0, reach);

        figure.Add(new Footsteps
        {
            Feet = [AddFoot("LeftFoot", bones[(int)Bone.LeftKnee]), AddFoot("RightFoot", bones[(int)Bone.RightKnee])],
            LandFootstep = Bursts.Step,
            WaterFootstep = Bursts.Splash,
            FootstepSprite = Marks.Footprint,
        });

        var mesh = BuildMesh(name);
        var body = new SceneObject("Body", figure).Add<SkinnedMeshRenderer>();
        body.Mesh = mesh;
        body.Bones = bones;
        body.RootBone = bones[0];
        body.Materials = Surfaces.OfFigure(mesh);
        return figure;
    }

    /// <summary>A sole whose upper side looks forward, as a footprint does.</summary>
    private static Transform AddFoot(string name, Transform shin)
    {
        var foot = new SceneObject(name, shin.SceneObject).Transform;
        foot.LocalPosition = new(0, -0.44f, 0.05f);
        foot.LocalRotation = Turn.Euler(90, 0, 0);
        return foot;
    }

    private static float ThicknessOf(Vector3 chest) => MathF.Max(chest.X / UsualChest.X, 1) * 0.5f + 0.5f;

    /// <summary>How much further out an arm begins on a broad chest.</summary>
    private static Vector3 OutwardFor(Vector3 chest, int side) => new((chest.X - UsualChest.X) * 0.56f * side, 0, 0);

    private void Close()
    {
        var before = _bones.Count;
        CollectionsMarshal.SetCount(_bones, _shapes.VertexCount);
        CollectionsMarshal.AsSpan(_bones)[before..].Fill((byte)_bone);
        CollectionsMarshal.SetCount(_dyes, _shapes.VertexCount);
        CollectionsMarshal.AsSpan(_dyes)[before..].Fill(_dye);
    }
}
