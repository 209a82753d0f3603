/*
 * Switches the spawner's capacity between 0 and its configured value as the linked entity changes
 * state.
 */
using Kelmora.Missions;

namespace Kelmora.Zombies;

/// <summary>A spawner that rests while an entity is activated.</summary>
public class ZC_Spawner_Activatable : ZC_Spawner, IActivatableListener
{
    public ActivatableEntity? Activatable;

    private int _baseCapacity;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Kept before SetResting first overwrites Capacity, so that the value can be restored.
        _baseCapacity = Capacity;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (Activatable is null)
            return;
        Activatable.RegisterListener(this, true);
        // Applies the present state at once, without waiting for a change.
        SetResting(Activatable.IsActivated);
    }

    protected override void OnDisable()
    {
        Activatable?.RegisterListener(this, false);
        base.OnDisable();
    }

    void IActivatableListener.NotifyActivated(IActivatable activatable) { }

    void IActivatableListener.NotifyActivatedChanged(IActivatable activatable, bool activated) => SetResting(activated);

    private void SetResting(bool isResting)
    {
        Capacity = isResting ? 0 : _baseCapacity;
        // Without a spawner id this does nothing; the capacity then goes in when the world
        // initialises.
        UpdateSpawnerConfig();
    }
}
