using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Store;

// Turrets that were given to a base which had no room for them.
public sealed partial class StoreContext_BaseSegment
{
    private readonly List<ETurret> _awaited = [];

    /// <summary>The turrets that wait for a free slot. They arrive one by one, and are saved with the base.</summary>
    public IReadOnlyList<ETurret> Awaited => _awaited;

    /// <param name="successor">The turret that takes the place of this one; null for a turret that had no place yet.</param>
    public void AwaitRoom(ETurret turret, ETurret? successor)
    {
        if (_awaited.Count == byte.MaxValue)
            return;
        _awaited.Add(turret);
        UpdateRequireUpdate();
        var home = Segment?.Configuration.Name;
        if (successor is null)
            Game.Instance?.PlayUI?.ShowMessage("No room", $"{turret.Name} for {home}: it comes once a place is free there.");
        else
            Game.Instance?.PlayUI?.ShowMessage($"{successor.Name} at {home}",
                $"It takes the place of one {turret.Name}, which comes back once another place is free.");
    }

    private void BringAwaited()
    {
        if (_awaited.Count == 0 || Segment is not { IsPowered: true, World: { } world } || Segment.FindSlotFor(Segment.Position, _awaited[0]) is not { } slot)
            return;
        var turret = _awaited[0];
        _awaited.RemoveAt(0);
        world.SendTurret(turret, slot, selectCrate: false);
        UpdateRequireUpdate();
    }

    private void SerializeAwaited(JBScope scope)
    {
        if (scope.IsReading)
            _awaited.Clear();
        var count = (byte)_awaited.Count;
        if (!scope.CanReadOrWrite())
            return;
        scope.Serialize(ref count);
        for (var i = 0; i < count && scope.CanReadOrWrite(); i++)
        {
            var id = scope.IsWriting ? _awaited[i].Type?.FileId : null;
            scope.SerializeB128(ref id);
            if (scope.IsReading && Segment?.World?.Play?.TurretTypes?.FindByFileId(id) is ETurret turret)
                _awaited.Add(turret);
        }
        if (scope.IsReading && _awaited.Count > 0)
            MarkStateDirty();
    }
}
