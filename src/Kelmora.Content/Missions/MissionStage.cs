using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>Brings what a mission is about into the land when it opens, and takes it away when it is done.</summary>
internal sealed class MissionStage : Component
{
    public required MissionSystemV2 System;

    /// <summary>Are told.</summary>
    public List<IStageProp> Props { get; } = [];

    /// <summary>Are there just as long as the mission.</summary>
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
