using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Content.Models;

/// <summary>Puts a figure of the <see cref="People"/> on a unit, so that it walks, aims and fires with it.</summary>
public static class UnitFigure
{
    public static AnimatorModel Fit(SceneObject unit, SceneObject person)
    {
        person.Transform.SetParent(unit.Transform);
        var model = person.Add<AnimatorModel>();
        model.Animator = person.Get<Animator>();
        model.Model = (CustomizableModel)person.Add(new CustomizableModel { Animator = model.Animator });
        var renderers = new List<Renderer>();
        person.GetBelow(renderers);
        model.Renderers = [.. renderers];
        person.Add<ShootListener>();
        return model;
    }
}
