using Kelmora.Bases;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>Puts a turret before a camera, to make its picture.</summary>
public sealed class TurretIconRenderer : Component
{
    public Camera? Camera;

    /// <summary>The turret stands here.</summary>
    public Transform Pivot = null!;

    public ETurret[] TurretTemplates = [];
    public Material? DownsampleMaterial;

    private ETurret? instance;

    /// <summary>Shows one turret in place of the last, or none.</summary>
    public void SetTemplate(ETurret? template)
    {
        var properties = PreviewLook.Make();
        if (instance.IsAlive())
            instance.SceneObject.Destroy();
        instance = null;
        if (template is null)
            return;
        instance = template.Instantiate(Pivot, enable: true, inheritLayer: true);
        instance.Transform.ZeroLocal();
        instance.Transform.LocalScale = new(instance.Type?.DisplayScale ?? 1);
        if (instance.DrillModel.IsAlive())
            instance.DrillModel.SceneObject.Active = false;
        PreviewLook.Apply(instance.SceneObject, properties);
    }
}
