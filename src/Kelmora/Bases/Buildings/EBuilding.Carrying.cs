using Kelmora.Input;

namespace Kelmora.Bases;

// What stands on free ground has no slot that would call it back: it remembers its place while a hand has it. Until it is let
// go it belongs there, so that a save, or a button that it is dropped on, finds it at home.
public partial class EBuilding
{
    private (Vector3 Position, Quaternion Rotation)? _home;

    /// <summary>Where it stands, also while a hand carries it over free ground.</summary>
    public (Vector3 Position, Quaternion Rotation) Home => _home ?? (Transform.Position, Transform.Rotation);

    /// <summary>Puts it back where a hand took it from.</summary>
    public void GoHome() => (Transform.Position, Transform.Rotation) = Home;

    /// <summary>From free ground it comes to another place there, to its equal or into a slot; or back home.</summary>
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
