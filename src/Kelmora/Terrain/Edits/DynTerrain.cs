namespace Kelmora.Terrain;

/// <summary>Switches an edit on for every other second, so that all who follow the terrain can be watched doing it.</summary>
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
