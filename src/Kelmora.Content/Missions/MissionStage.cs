using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>Shows the things of a mission when it opens, and removes them when it is done.</summary>
internal sealed class MissionStage : Component
{
    public required MissionSystemV2 System;

    /// <summary>The props that are told when the mission opens and when it is over.</summary>
    public List<IStageProp> Props { get; } = [];

    /// <summary>The objects that are visible for as long as the mission is open.</summary>
    public List<SceneObject> Things { get; } = [];

    protected override void OnEnable()
    {
        Set(false);
        System.RegisterOnMissionActivated(Follow, true);
    }

    protected override void OnDisable() => System.OnMissionActivated -= Follow;

    private void Follow(MissionInstanceV2 instance, bool isActive)
    {
        if (ReferenceEquals(instance.Mission.SceneObject, SceneObject))
            Set(isActive);
    }

    private void Set(bool isOpen)
    {
        foreach (var thing in Things)
            thing.Active = isOpen;
        foreach (var prop in Props)
            prop.SetOpen(isOpen);
    }
}
