using Kelmora.Missions;

namespace Kelmora.Content.Places;

/// <summary>Is activated by day. Things that listen to it appear at night.</summary>
internal sealed class DayShift : ActivatableEntity
{
    private World? _world;

    protected override void OnFrame()
    {
        if ((_world ??= GetAbove<World>()) is { } world && world.IsNight == IsActivated)
            SetActivated(!world.IsNight);
    }
}
