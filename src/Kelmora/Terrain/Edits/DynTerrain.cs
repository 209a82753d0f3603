namespace Kelmora.Terrain;

/// <summary>Switches an edit on and off every second, to watch how everything follows the terrain.</summary>
public sealed class DynTerrain : Component
{
    public HTEApplier? Applier;
    public HTE_ComponentBase? Component;

    protected override void OnFrame()
    {
        if (Applier is not { } applier || !Component.IsAlive())
            return;
        var isOn = Clock.Now % 2 < 1;
        if (isOn == Component.SceneObject.Active)
            return;
        Component.SceneObject.Active = isOn;
        // An edit below the applier comes and goes by itself; registered twice, it would be applied twice.
        if (ReferenceEquals(Component.GetAbove<HTEApplier>(), applier))
            return;
        applier.RegisterComponent(Component, isOn);
        applier.MarkDirty(Component);
    }
}
