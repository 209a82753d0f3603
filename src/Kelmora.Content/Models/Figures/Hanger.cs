using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Rendering;

namespace Kelmora.Content.Models;

/// <summary>Holds the pieces of clothing, all on one skeleton, until a figure wears them.</summary>
internal static class Hanger
{
    private static readonly SceneObject Rail = new("Hanger");
    private static readonly Transform[] Bones = Skeleton.Build(Rail);

    /// <param name="order">A piece hides those with a higher order.</param>
    /// <param name="slot">The slot of the piece, if a figure can wear only one of its kind.</param>
    public static CustomizablePart Hang(string name, FigureMaker figure, int order = 0, string? slot = null, string channel = "Default")
    {
        var mesh = figure.BuildMesh(name);
        var part = Fit(new SceneObject(name, Rail), mesh, Surfaces.OfFigure(mesh));
        part.OrderId = order;
        part.ColorChannel = channel;
        if (slot is not null)
        {
            part.ExclusiveChannels = [slot];
            part.WriteChannels = [slot];
        }
        return part;
    }

    /// <summary>
    /// Makes the body of one figure. It isn't kept, because each start of the game makes its figures again.
    /// </summary>
    public static CustomizablePart Lend(string name, Mesh mesh, ReadOnlySpan<Material?> materials) => Fit(new SceneObject(name), mesh, materials);

    /// <summary>Marks the end of a weapon, from where it fires.</summary>
    public static CustomizablePart FiresAt(this CustomizablePart part, float reach)
    {
        var hand = Bones[(int)Bone.RightElbow];
        var pivot = new SceneObject("WeaponFirePivot", part.Mesh!.Instance!.SceneObject);
        pivot.Transform.Position = hand.PointToWorld(new(0, -reach, 0));
        pivot.Transform.Rotation = Turn.Euler(90, 0, 0);
        pivot.Add<CustomizablePivot>().ParentBone = hand;
        return part;
    }

    /// <summary>Makes a piece give way to another one that the player has chosen for its looks.</summary>
    public static CustomizablePart Plain(this CustomizablePart part)
    {
        part.Priority = -1;
        return part;
    }

    /// <summary>Shows this part in place of all others that are worn in the same slot.</summary>
    public static CustomizablePart Outweighs(this CustomizablePart part)
    {
        part.Priority = 1;
        return part;
    }

    /// <summary>Makes a piece hide all hair, which begins a little higher on the head.</summary>
    public static CustomizablePart Covers(this CustomizablePart part)
    {
        const float from = 0.335f;
        var head = Bones[(int)Bone.Head].Position;
        part.Mesh!.Instance!.SceneObject.Add<CustomizableMask>().Items =
            [new(CustomizableMask.Shapes.Box, head + new Vector3(0, from + 0.5f, 0), new(0.4f, 0.5f, 0.4f))];
        return part;
    }

    private static CustomizablePart Fit(SceneObject piece, Mesh mesh, ReadOnlySpan<Material?> materials)
    {
        var renderer = piece.Add<SkinnedMeshRenderer>();
        renderer.Mesh = mesh;
        renderer.Bones = Bones;
        renderer.RootBone = Bones[0];
        renderer.Materials = materials;
        return new() { Mesh = new CrossSceneReference<SkinnedMeshRenderer>(renderer) };
    }
}
