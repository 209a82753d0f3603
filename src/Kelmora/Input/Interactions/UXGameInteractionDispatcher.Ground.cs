using Kelmora.Bases;
using Kelmora.Hud;
using Kelmora.Units;

namespace Kelmora.Input;

// The floor of a base looks as if one could build anywhere on it.
public partial class UXGameInteractionDispatcher
{
    /// <summary>From where crates land to where the drone rests.</summary>
    private const float DroneReach = 4;

    private const float NearestPath = 3;

    /// <summary>A tap on bare ground of the base that is looked at says what can stand there; one where the squad is wanted sends it there.</summary>
    private void TellOfGround(Instance instance)
    {
        if (PlayDispatcher.PlayUI is not { ViewMode: UIPlay.ViewModes.Base, ActiveSegment: { IsPowered: true } segment } hud)
            return;
        var place = instance.Performance.PositionCurrent;
        if (World?.Squad is { } squad && hud.EntityIcons?.GetObjectNoLoad() is { } icons && icons.HasIconAt(place))
        {
            var mission = icons.FindMission(place);
            hud.BeginViewSquad(squad);
            if (mission is { Mission.IsExploreMission: true })
                squad.WalkFor(mission);
            if (squad.Soldiers is [var hero, ..])
                hud.ShowToolAlert(squad.Tasks.Count > 0 ? "What has a flag is for the squad. They go there now." : "What has a flag is for the squad. Here it is.", hero.Transform);
        }
        else if (DescribeGround(instance, segment) is { } text)
            hud.ShowToolAlert(text, place);
    }

    private bool IsAtDrone(Instance instance, BaseSegment segment) =>
        segment.Deliveries.IsAlive() && World?.Raycast(instance.InitialSight, out var hit) == true
        && Ground.DistanceSqr(hit.Position, segment.Deliveries.Position) < DroneReach * DroneReach;

    /// <summary>The view of the base that is looked at.</summary>
    private int? StageId => PlayDispatcher.PlayUI is { ViewMode: UIPlay.ViewModes.Base, ActiveSegment.Stages: { } stages } && stages.IsAlive() ? stages.CurrentStageId : null;

    /// <summary>Nothing came along, or not what was meant.</summary>
    private void TellOfPull(Instance instance, IInteraction? pulled)
    {
        var performance = instance.Performance;
        if (!performance.IsMouse || !performance.WasDown(0) || PlayDispatcher.PlayUI is not { } hud)
            return;
        if (PlayDispatcher.IsExploring && pulled is null)
            hud.ShowToolAlert("The middle button pulls the land along. So do the edges of the screen.", performance.PositionCurrent);
        if (pulled is UXCameraControlsSegment && instance.Entity is EBuilding and not ETurret && instance.Entity.IsAlive())
            hud.ShowToolAlert("Buildings stay where they stand. Turrets can be carried.", instance.Entity.Transform);
    }

    private string? DescribeGround(Instance instance, BaseSegment segment)
    {
        if (instance.Entity is ETurretMega lamp && lamp.IsAlive())
            return lamp.Describe();
        if (instance.Entity is ESlotBuilding { HasBoundItem: false } && World is { } world && world.Guidebook?.FindPerson(instance.InitialSight) is null)
            return DescribeRing(world, segment);
        if (World is { ZombieSystem: { } sleepers, ZombieMapSystem: { } map } && map.Raycast(instance.InitialSight, out var met))
            return $"A {sleepers.GetZombieTemplate(sleepers.GetZombie(met.ZombieId))?.Type?.Name ?? "Sleeper"}. It comes for the light. Turrets make it sit down.";
        if (IsAtDrone(instance, segment))
            return $"The drone fetches crates from here.{segment.Deliveries!.DescribeNextCrate()}";
        if (World?.Raycast(instance.InitialSight, out var hit) != true)
            return null;
        if (segment.FindGround(hit.Position) is { } ground && World.Guidebook?.FindPerson(instance.InitialSight) is null)
            return ground.IsActive ? "Free ground. \"Build\" puts something here." : $"This ground opens at level {ground.RequiredLevel + 1}.";
        if (World.Guidebook?.Describe(instance.InitialSight) is { } words)
            return words;
        if (EntityOrder?.CanInteractForEntity(instance.Entity) == true)
            return "Under \"Explore\" the squad can use it.";
        if (segment.Contains(hit.Position))
            return "Bare floor. Buildings and turrets have places of their own.";
        if (!World.SampleNavPosition(hit.Position, out _, NearestPath))
            return "Nobody can walk there.";
        return World.MissionSystemV2?.GetHasStartedExploring() == true ? "Beyond this base. Under \"Explore\" the squad walks there."
            : "Beyond this base. The squad goes out once the first wave is held.";
    }

    /// <summary>And where one is to be had soonest.</summary>
    private static string DescribeRing(World world, BaseSegment segment)
    {
        var step = BaseStep.Strengthen(world, segment);
        if (step.Way == BaseStep.Ways.OpenCrate && step.Base == segment)
            return "Room for a turret. A crate here waits to be opened.";
        var way = step.Base == segment ? "Look under \"Turrets\"." : $"The way to one: {step.GetTitle(world)}.";
        return $"Room for a turret. {way}{(segment.Deliveries.IsAlive() ? segment.Deliveries.DescribeNextCrate() : "")}";
    }
}
