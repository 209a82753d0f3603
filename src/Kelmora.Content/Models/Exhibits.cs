using Kelmora.Engine.Graphics;
using Kelmora.Rendering;

namespace Kelmora.Content.Models;

/// <summary>
/// Models of things that the hero wears or that follow him, by themselves and about a metre large, for chests.
/// </summary>
internal static class Exhibits
{
    /// <summary>The model of a piece of clothing, upright as it is worn.</summary>
    public static Transform Of(CustomizableItem look) => Make(look, default);

    /// <summary>
    /// The model of a weapon. In a hand it would hang down; here it lies, and points a little upwards.
    /// </summary>
    public static Transform OfWeapon(CustomizableItem look) => Make(look, new(0, 0, 102));

    public static Transform Of(SceneObject model, Vector3 turn = default)
    {
        var renderers = new List<MeshRenderer>();
        model.GetBelow(renderers, includeOff: true);
        var exhibit = new SceneObject(model.Name);
        var inside = exhibit.Joint("Inside", default, turn.Y, turn.X, turn.Z);
        foreach (var renderer in renderers)
            Add(inside, renderer.Mesh, renderer.Materials, model.Transform.WorldToLocal * renderer.Transform.LocalToWorld);
        return Fit(exhibit, inside);
    }

    private static Transform Make(CustomizableItem look, Vector3 turn)
    {
        var exhibit = new SceneObject(look.Name);
        var inside = exhibit.Joint("Inside", default, turn.Y, turn.X, turn.Z);
        foreach (var part in look.Parts)
            if (part.Mesh?.Instance is { } renderer)
                Add(inside, renderer.Mesh, renderer.Materials, Matrix.Identity);
        return Fit(exhibit, inside);
    }

    private static void Add(SceneObject inside, Mesh? mesh, ReadOnlySpan<Material?> materials, in Matrix place)
    {
        if (mesh is null)
            return;
        var part = inside.Joint(mesh.Name, place.Translation);
        part.Transform.LocalRotation = Quaternion.CreateFromRotationMatrix(place.ForRowVectors);
        part.Add(new MeshFilter { Mesh = mesh });
        part.Add(new MeshRenderer { Materials = materials });
    }

    private static Transform Fit(SceneObject exhibit, SceneObject inside)
    {
        Bounds? all = null;
        foreach (var part in inside.Transform)
            if (part.SceneObject.Get<MeshFilter>() is { Mesh: { } mesh })
            {
                var box = mesh.Bounds.Transformed(inside.Transform.WorldToLocal * part.LocalToWorld);
                all = (all ?? box).Including(box.Min).Including(box.Max);
            }
        if (all is { Size: var size } && MathF.Max(size.X, MathF.Max(size.Y, size.Z)) is > 0 and var largest)
            inside.Transform.LocalScale = new(1 / largest);
        return exhibit.Transform;
    }
}
