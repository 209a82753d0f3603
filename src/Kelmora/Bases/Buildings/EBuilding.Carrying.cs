using Kelmora.Input;

namespace Kelmora.Bases;

// A building on free ground remembers its place while the player drags it. Until it is dropped it counts as standing there, so
// that a save, or a button that it is dropped on, finds it at home.
public partial class EBuilding
{
    private (Vector3 Position, Quaternion Rotation)? _home;

    /// <summary>The place of the building, even while the player drags it over free ground.</summary>
    public (Vector3 Position, Quaternion Rotation) Home => _home ?? (Transform.Position, Transform.Rotation);

    /// <summary>Puts the building back where the player took it from.</summary>
    public void GoHome() => (Transform.Position, Transform.Rotation) = Home;

    /// <summary>
    /// Remembers the place of a building on free ground when a drag begins. When the drag ends, the building is placed anew, or
    /// goes back.
    /// </summary>
    public override void NotifyBeingDragged(UXEntityDragInteraction interaction, Performance performance, bool enable)
    {
        if (enable)
            _home = BuildArea is null ? null : Home;
        base.NotifyBeingDragged(interaction, performance, enable);
        if (enable || _home is null)
            return;
        var held = Transform.Position;
        if (BuildArea is not null && this.IsAlive())
        {
            GoHome();
            if (interaction.GetInstanceData(performance) is { IsCanceled: false, Target: null } && Play?.PlacementManager is { } placement)
            {
                placement.BeginPlacementDirect(this);
                Transform.Position = held;
                placement.PerformPlacement();
            }
        }
        _home = null;
    }
}
