using Kelmora.Bases;
using Kelmora.Hud;

namespace Kelmora.Input;

// The floor of a base looks as if one could build anywhere on it.
public partial class UXGameInteractionDispatcher
{
    /// <summary>A tap on bare ground of the base that is looked at says what can stand there.</summary>
    private void TellOfGround(Instance instance)
    {
        if (PlayDispatcher.PlayUI is { ViewMode: UIPlay.ViewModes.Base, ActiveSegment: { IsPowered: true } segment } hud && DescribeGround(instance, segment) is { } text)
            hud.ShowToolAlert(text, instance.Performance.PositionCurrent);
    }

    private string? DescribeGround(Instance instance, BaseSegment segment)
    {
        if (instance.Entity.IsAlive())
            return instance.Entity is ESlotBuilding { HasBoundItem: false } ? DescribeRing(segment) : null;
        if (World?.Raycast(instance.InitialSight, out var hit) != true)
            return null;
        return segment.FindGround(hit.Position) is { } ground
            ? ground.IsActive ? "Free ground. \"Build\" puts something here." : $"This ground opens at level {ground.RequiredLevel + 1}."
            : segment.Contains(hit.Position) ? "Nothing can be built here." : "Beyond this base. \"Explore\" leads you there.";
    }

    private static string DescribeRing(BaseSegment segment)
    {
        // The shop sells only what the player had before; two of the kind below bring the first.
        var room = TurretFuse.FindKindBelow(segment) is { } below ? $"Room for a turret. Two {below.Name}s make one that fits." : "Room for a turret. Look under \"Turrets\".";
        if (segment.Deliveries is not { } deliveries || !deliveries.IsAlive())
            return room;
        var seconds = (int)deliveries.TimeToCrate;
        return seconds < 5 ? room : $"{room} The next crate comes in {(seconds < 100 ? $"{seconds} s" : $"{(seconds + 30) / 60} min")}.";
    }
}
