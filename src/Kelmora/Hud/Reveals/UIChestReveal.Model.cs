/*
 * Builds the model of an item under ItemPivot and moves it towards the middle. BeginShowing calls
 * ClearModel first and then awaits ShowModel, which either copies the item's template or assembles
 * equipment from its parts. The result is held in _visuals until ClearModel destroys it. The chest
 * and the items share one property set, made when first needed.
 */
using System.Threading.Tasks;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Rendering;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Hud;

// Shows the model of what is in the chest, centred on the pivot.
public sealed partial class UIChestReveal
{
    private static readonly Quaternion Upright = Turn.Euler(0, 90, 0) * Turn.Euler(180, 0, 0);

    private PropertySet? _properties;
    private SceneObject? _visuals;

    /// <summary>The model on a page is drawn without the shadows and the fog of the land.</summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        if (ChestAnimator is not null)
            PreviewLook.Apply(ChestAnimator.SceneObject, _properties ??= PreviewLook.Make());
    }

    private async ValueTask ShowModel(StoreItem item)
    {
        if (ItemPivot is null)
            return;
        if (item is IStoreItemVisuals { Visuals: { } template })
        {
            _visuals = template.SceneObject is var source ? Template.Instantiate(source, ItemPivot.SceneObject, takeParentLayer: true) : null;
            Centre(_visuals!);
        }
        else if (item is EquipableItem { Visuals: [{ } look, ..] })
            await ShowEquipment(look);
        // The model may have been destroyed during the await, and an item without visuals has
        // none.
        if (_visuals.IsAlive())
            PreviewLook.Apply(_visuals, _properties ??= PreviewLook.Make());
    }

    private static void Centre(SceneObject model)
    {
        using var renderers = new StaticList<MeshRenderer>();
        model.GetBelow(renderers.Items);
        // Starts inverted, so that the first mesh sets both ends.
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var renderer in renderers.Items)
        {
            if (renderer.Mesh is not { } mesh)
                continue;
            // Goes through world space into the model's space, so that boxes of differently placed
            // renderers can be compared.
            var toModel = model.Transform.WorldToLocal * renderer.Transform.LocalToWorld;
            var centre = toModel.Point(mesh.Bounds.Center);
            var e = mesh.Bounds.Extents;
            var half = Vector3.Zero;
            // Four corners are enough, because the other four are their negatives and Abs makes
            // them equal.
            foreach (var corner in (ReadOnlySpan<Vector3>)[e, new(e.X, e.Y, -e.Z), new(e.X, -e.Y, e.Z), new(e.X, -e.Y, -e.Z)])
                half = Vector3.Max(half, Vector3.Abs(toModel.Direction(corner)));
            (min, max) = (Vector3.Min(min, centre - half / 2), Vector3.Max(max, centre + half / 2));
        }
        // Without any mesh, min is still above max and the model stays where it is.
        if (min.X <= max.X)
            model.Transform.LocalPosition -= (min + max) / 2;
    }

    private async ValueTask ShowEquipment(CustomizableItem look)
    {
        var pivot = new SceneObject("Pivot", ItemPivot!.SceneObject) { Layer = ItemPivot.SceneObject.Layer };
        // Stored before the first await, so that ClearModel can reach a model that is still being
        // built.
        _visuals = pivot;
        pivot.Transform.LocalRotation = Upright;
        var (min, max) = (Vector3.Zero, Vector3.Zero);
        foreach (var part in look.Parts)
        {
            // Skips a part without a mesh. The pivot is checked after the await, because it may be
            // destroyed while the part loads.
            if (part.Mesh is not { } reference || await reference is not { Mesh: { } mesh } source || !pivot.IsAlive())
                continue;
            var child = new SceneObject("Child", pivot) { Layer = pivot.Layer };
            child.Add(new MeshFilter { Mesh = mesh });
            child.Add(new MeshRenderer { Materials = source.Materials });
            (min, max) = (Vector3.Min(min, mesh.Bounds.Min), Vector3.Max(max, mesh.Bounds.Max));
        }
        // The middle is in the pivot's own axes but the position is in its parent's, so it is
        // turned first. A middle of (0, 1, 0) becomes (0, -1, 0), which moves the pivot up by 1.
        if (pivot.IsAlive())
            pivot.Transform.LocalPosition -= Upright.Rotate((min + max) / 2);
    }

    private void ClearModel()
    {
        if (_visuals.IsAlive())
            _visuals.Destroy();
        _visuals = null;
    }
}
