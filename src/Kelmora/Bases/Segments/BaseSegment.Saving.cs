using Kelmora.Foundation;

namespace Kelmora.Bases;

// The record of a base, in a scope named by its file id.
public sealed partial class BaseSegment
{
    private const int ActivatedBit = 0x80;

    public void Serialize(JBScope scope)
    {
        using var hold = HoldState();
        SerializeState(scope);

        // Slots come last: what they hold is created while they are read, so it can't be looked up by name before.
        List<MonoEntity> entities = [.. Structures, .. Slots];
        SerializeEntityList(entities, scope);
        SerializePlaced(scope);
        if (StoreContext is null)
            return;
        using var store = scope.CreateScope("Store");
        if (!store.IsValid)
            return;
        using var purchases = StoreContext.BeginHold();
        Play.Serialize(StoreContext, store);
        StoreContext.Serialize(store);
    }

    private void SerializeState(JBScope scope)
    {
        var state = (byte)((int)Mode | (IsActivated ? ActivatedBit : 0));
        if (scope.Serialize(ref state) && scope.IsReading)
        {
            _activatable.SetActivated((state & ActivatedBit) != 0, isUserAction: false);
            var mode = (Modes)(state & ~ActivatedBit);
            SetMode(mode is >= Modes.Disabled and <= Modes.Hostile ? mode : Modes.Disabled);
            // In a base that waits for its power source, the beacons are built as well.
            var isBuilt = GetIsTriggered(Mode);
            foreach (var activator in Activators)
                activator.RestoreBuilt(isBuilt);
        }
        var level = (byte)Level;
        if (scope.Serialize(ref level) && scope.IsReading)
            SetLevel(level);
        if (IsActivated && scope.CanReadOrWrite(sizeof(ushort)))
            scope.SerializeExp2B(ref Statistics.TurretFuseCount);
    }
}
