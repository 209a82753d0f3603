using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Units;

// The soldier's record in a saved game. Orders are not saved, but a soldier inside a beacon goes back into it.
public sealed partial class ESoldier
{
    private const float HighestPlace = 20;
    internal const float PlaceRange = 100;

    public void Serialize(JBScope scope)
    {
        if (scope.IsReading)
            SetTask(null);
        // A save from before a soldier joined has no record of him; he stays as he is.
        if (!scope.CanReadOrWrite())
            return;
        SerializeGarrison(scope);
        SerializePlace(scope);
        SerializeLife(scope);
        SerializeWeapon(scope);
        // More values at this point mean an old record, which has no look.
        if (scope.IsReading && scope.CanReadOrWrite())
            return;
        using var look = scope.CreateScope("Look");
        if (!look.IsValid || !Customizations.IsAlive())
            return;
        if (scope.IsReading)
            ReadLook(look);
        else
            Customizations.Serialize(look);
    }

    private void SerializeGarrison(JBScope scope)
    {
        var garrison = Container is EBaseActivator { FileId: var id } && FileIdExt.IsValidId(id) ? id : "";
        if (scope.SerializeB128(ref garrison) && !string.IsNullOrEmpty(garrison)
            && World?.StaticEntities?.FindById(garrison) is EBaseActivator activator)
            SetTask(activator.CreateGarrisonTask());
    }

    private void SerializePlace(JBScope scope)
    {
        if (!scope.Serialize(Transform))
            return;
        var size = World?.Size ?? default;
        var place = Vector3.Clamp(Position, default, new(size.X, HighestPlace, size.Y));
        if (World?.SampleNavPosition(place, out var hit, PlaceRange) == true)
            place = hit.position;
        if (place != Position)
            Transform.Position = place;
    }

    private void SerializeLife(JBScope scope)
    {
        var hitPoints = _hitPoints;
        if (scope.SerializeVariant(ref hitPoints))
        {
            // The bought strength is applied first; otherwise the hit points would grow with every load.
            UpdateHPStrength();
            var wasDead = IsDead;
            _hitPoints = Math.Clamp(hitPoints, 0, _maxHitPoints);
            if (wasDead != IsDead)
                NotifyDeath(IsDead);
            // A soldier who lay there when the game was saved needs the whole minute again, unless the game was closed for longer.
            if (IsDead)
                _lastHealthDelta.Set(0);
        }
        var level = Level;
        if (scope.SerializeVariant(ref level))
            SetLevel(Math.Max(0, level));
        var experience = (int)UncommittedXP.Amount;
        if (scope.SerializeVariant(ref experience))
            UncommittedXP.SetAmount(Math.Clamp(experience, 0, UncommittedXP.Capacity));
    }

    private void SerializeWeapon(JBScope scope)
    {
        // A weapon that the soldier only tries on in a store is not saved.
        var weapon = Task is TaskInteract { Interactable: EBuildingStoreInteract store } ? store.GetLastingWeapon(this) : Weapon;
        var id = weapon?.FileId ?? "";
        if (scope.Serialize(ref id))
            EquipWeapon(string.IsNullOrEmpty(id) ? null : Play?.Store_Inventory?.GetItemByFileId(id) as EI_Weapon).Forget();
    }

    /// <summary>Reads the soldier's look. If the record is damaged, he keeps the look that he has.</summary>
    private void ReadLook(JBScope scope)
    {
        var look = Customizations!.CloneSelf();
        try
        {
            look.Serialize(scope);
            // The saved look holds the weapon of that moment, perhaps one only tried on. The present weapon takes its place.
            using (var worn = look.BeginScope())
                foreach (var item in Play?.Store_Inventory?.AvailableItems ?? [])
                    if (item is EI_Weapon { Visuals: [var visuals, ..] })
                        worn.AddRemove(visuals, ReferenceEquals(visuals, WeaponBinding?.Visuals));
            SetCustomizations(look);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }
}
