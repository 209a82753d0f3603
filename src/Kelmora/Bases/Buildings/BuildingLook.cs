using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;

namespace Kelmora.Bases;

/// <summary>Lets a building shine and move while it has power. Without power it is dark and still.</summary>
public sealed class BuildingLook : Component
{
    /// <summary>The materials while the building has power: the surface, then the parts that shine.</summary>
    public Material[] Lit = [];
    public Material[] Dark = [];

    /// <summary>The animation that runs while the building has power.</summary>
    public ClipPlayer? Working;

    /// <summary>The animation that plays each time the building has paid, sold or finished something.</summary>
    public ClipPlayer? Done;

    private readonly List<Renderer> _renderers = [];
    private EBuilding? _building;
    private bool? _isLit;

    protected override void OnEnable()
    {
        _building = GetAbove<EBuilding>();
        if (_building is null)
            return;
        if (_renderers.Count == 0)
            GetBelow(_renderers, includeOff: true);
        _building.OnStateChanged += Refresh;
        _building.OnWorked += Work;
        Refresh(_building);
    }

    protected override void OnDisable()
    {
        if (_building is null)
            return;
        _building.OnStateChanged -= Refresh;
        _building.OnWorked -= Work;
    }

    private void Work() => Done?.Restart();

    private void Refresh(IEntityStructureState building)
    {
        if (_isLit == building.IsPowered)
            return;
        _isLit = building.IsPowered;
        foreach (var renderer in _renderers)
            if (renderer.IsAlive())
                renderer.Materials = building.IsPowered ? Lit : Dark;
        if (building.IsPowered)
            Working?.Play();
        else
            Working?.Pause();
    }
}
