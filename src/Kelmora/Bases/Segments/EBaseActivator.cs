using Kelmora.Units;

namespace Kelmora.Bases;

/// <summary>The beacon: raised by hand, it wakes its base and draws the horde.</summary>
[StandIn]
public class EBaseActivator : EBuilding, IInteractable, IGarrisonTarget, IEntityContainer
{
    /// <summary>The player may raise it by hand.</summary>
    public bool EnablePlayerActivation = true;

    public StructureConstruction Construction { get; } = new();

    /// <summary>Before its door.</summary>
    public Vector3 GetInteractPosition(MonoEntity? source) => Transform.PointToWorld(Vector3.UnitZ);

    public void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target) { }
    public void RegisterEntity(MonoEntity entity, bool enable) { }

    /// <summary>The order to go inside.</summary>
    public Task CreateGarrisonTask() => new TaskInteract(this);

    public virtual void SetBuildableState(bool enable) { }
    public virtual void SetUpgradingState(bool enable) { }
    public virtual void SetActivation(bool active) { }

    /// <summary>As a save has it: up, or not begun.</summary>
    public void RestoreBuilt(bool isBuilt)
    {
        Construction.SetBuildPoints(isBuilt ? Construction.TotalBuildPoints : 0);
        Construction.SetBuildState(isBuilt ? BuildStates.Built : BuildStates.Unbuilt);
    }
}
