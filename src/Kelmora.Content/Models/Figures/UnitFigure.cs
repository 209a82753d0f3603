using Kelmora.Content.Kinds;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Content.Models;

/// <summary>Puts a figure of the <see cref="People"/> on a unit, so that it walks, aims and fires with it, and can be dressed.</summary>
public static class UnitFigure
{
    private static readonly Material Behind = new("HiddenFigure") { Color = Palette.Squad * 0.72f };

    /// <param name="clothes">The clothes that the figure wears; null leaves the figure as it is.</param>
    public static AnimatorModel Fit(SceneObject unit, SceneObject person, CustomizableItem? clothes = null)
    {
        person.Transform.SetParent(unit.Transform);
        var model = person.Add<AnimatorModel>();
        model.Animator = person.Get<Animator>();
        var body = person.GetBelow<SkinnedMeshRenderer>(includeOff: true);
        model.Model = (CustomizableModel)person.Add(new CustomizableModel
        {
            Animator = model.Animator,
            Renderer = body,
            Ids = Assets.Find<CustomizableIds>(Wardrobe.Catalogue),
            DefaultParts = clothes ?? (body is null ? null : new() { Name = person.Name, Parts = [Hanger.Lend(person.Name, body.Mesh!, body.Materials)] }),
        });
        var renderers = new List<Renderer>();
        person.GetBelow(renderers);
        model.Renderers = [.. renderers];
        person.Add<ShootListener>();
        return model;
    }

    /// <summary>Makes a figure visible behind trees and walls, too.</summary>
    public static void ShowThroughAll(AnimatorModel model)
    {
        if (model.Model?.Renderer is not { } figure)
            return;
        var shade = new SceneObject("Hidden", model.SceneObject).Add<SkinnedMeshRenderer>();
        shade.CastShadows = false;
        shade.ReceiveShadows = false;
        model.Renderers = [.. model.Renderers, shade];
        model.SceneObject.Add(new HiddenFigure { Figure = figure, Shade = shade, Material = Behind });
    }
}
