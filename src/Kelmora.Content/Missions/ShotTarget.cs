using Kelmora.Foundation;
using Kelmora.Missions;
using Kelmora.Rendering;

namespace Kelmora.Content.Missions;

/// <summary>Something to be hit from afar. One hit is enough.</summary>
internal sealed class ShotTarget : EActivatableShootable, IStageProp, IEntityDamageable, IEntityHostility, IEntityHitPoints
{
    /// <summary>The object that is visible until the target is hit.</summary>
    public SceneObject? Whole;

    /// <summary>The object that is visible afterwards.</summary>
    public SceneObject? Rest;

    public AudioClipBundle? Sound_Hit;

    private bool _isOpen;

    public int HitPoints => IsActivated ? 0 : 1;
    public int MaxHitPoints => 1;

    public Hostilities GetHostility(Component? source) => IsActivated ? Hostilities.Indifferent : Hostilities.Unfriendly;

    public void SetOpen(bool isOpen)
    {
        _isOpen = isOpen;
        Show();
    }

    public void IssueDamage(in DamageEvent damage)
    {
        if (!_isOpen || IsActivated)
            return;
        Sound_Hit.Begin().SetPosition(Position).Play();
        SetActivated(true);
    }

    public override void NotifyActivatedChanged(bool activated, bool isUserAction) => Show();

    private void Show()
    {
        if (Whole.IsAlive())
            Whole.Active = !IsActivated;
        if (Rest.IsAlive())
            Rest.Active = IsActivated;
        SceneObject.Active = _isOpen;
    }
}
