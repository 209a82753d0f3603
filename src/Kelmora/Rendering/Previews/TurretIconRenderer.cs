using Kelmora.Bases;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>Places a turret in front of a camera, to draw its icon.</summary>
public sealed class TurretIconRenderer : Component
{
    public Camera? Camera;

    /// <summary>The place where the turret stands.</summary>
    public Transform Pivot = null!;

    public ETurret[] TurretTemplates = [];
    public Material? DownsampleMaterial;

    private ETurret? _instance;

    /// <summary>Shows a turret in place of the last one; null for none.</summary>
    public void SetTemplate(ETurret? template)
    {
        var properties = PreviewLook.Make();
        if (_instance.IsAlive())
            _instance.SceneObject.Destroy();
        _instance = null;
        if (template is null)
            return;
        _instance = template.Instantiate(Pivot, enable: true, inheritLayer: true);
        _instance.Transform.ZeroLocal();
        _instance.Transform.LocalScale = new(_instance.Type?.DisplayScale ?? 1);
        if (_instance.DrillModel.IsAlive())
            _instance.DrillModel.SceneObject.Active = false;
        PreviewLook.Apply(_instance.SceneObject, properties);
    }
}
