using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Bases;

/// <summary>
/// The beacon of a base. Soldiers build it, which lights the base and draws the horde. Soldiers can also go inside.
/// </summary>
public partial class EBaseActivator : ERaisedBuilding, IEntityDamageable, IEntityHostility, IEntityContainerSegmented, IInteractable,
    IEntityOrderOnClick, IGarrisonTarget
{
    /// <summary>True when the player can send soldiers to build the beacon while its base is dark.</summary>
    public bool EnablePlayerActivation = true;

    /// <summary>True when a crowd of sleepers comes for the beacon once it is built.</summary>
    public bool EnableMobOnActivation = true;

    /// <summary>The place where a won battle is celebrated.</summary>
    public Transform? EmitterPivot;

    public Engine.Particles.ParticleSystem? CompleteParticles;
    public AudioClipBundle? Sound_BattleComplete;
    public AudioClipBundle? Sound_Activating;
    public AudioClipBundle? Sound_Upgrading;

    private AudioManager.PlayInstance _upgradeSound;

    bool IEntityContainer.IsRegistered => IsRegistered;

    public int GetTargetId() => ZombieTargetable.GetTargetId();
    public Hostilities GetHostility(Component? source) => Hostilities.Friendly;

    /// <summary>The place just before the beacon's door.</summary>
    public Vector3 GetInteractPosition(MonoEntity? source) => Transform.PointToWorld(Vector3.UnitZ);

    public void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target) { }

    /// <summary>Does nothing: a soldier inside belongs to the beacon alone.</summary>
    public void RegisterEntity(MonoEntity entity, bool enable) { }

    public override void SetContainer(IEntityContainer? container)
    {
        FollowLevel(Segment, false);
        base.SetContainer(container);
        FollowLevel(Segment, true);
    }

    /// <summary>Shows whether the base is being upgraded.</summary>
    public virtual void SetUpgradingState(bool enable)
    {
        Animator?.SetBool("Upgrading", enable);
        _upgradeSound.Stop();
        if (enable)
            _upgradeSound = Sound_Upgrading.Begin().SetPosition(Position).SetLooping(true).RequireInstance().Play();
    }

    /// <summary>Restores the beacon from a save: either complete, or not begun.</summary>
    public void RestoreBuilt(bool isBuilt)
    {
        Construction.SetBuildPoints(isBuilt ? Construction.TotalBuildPoints : 0);
        Construction.SetBuildState(isBuilt ? BuildStates.Built : BuildStates.Unbuilt);
    }

    protected override void OnDisable()
    {
        _upgradeSound.Stop();
        base.OnDisable();
    }

    protected override Color GetLampColour(bool isLit) => isLit ? new(0.3f, 1, 0.3f) : new(1, 0.3f, 0.2f);

    protected override void NotifyBuildStateChanged(BuildStates state)
    {
        base.NotifyBuildStateChanged(state);
        // Only a beacon that lights its base calls a crowd. A repaired one doesn't.
        var isRaised = state == BuildStates.Built && Play is { IsLoaded: true } && Segment is not { IsPowered: true };
        if (isRaised && EnableMobOnActivation)
            CallMob();
        Segment?.UpdateState();
        if (isRaised && Segment is { IsPowered: true })
            Game.Instance?.PlayUI?.ShowBaseActivated(Segment);
    }

    /// <summary>Calls a crowd of sleepers to the light of the beacon.</summary>
    private void CallMob()
    {
        if (World?.ZombieMobSystem is not { } mobs || !mobs.CanSpawnMob)
            return;
        mobs.BeginInvoke(0);
        mobs.SetMobTarget(0, Position);
        mobs.EndInvoke(0);
    }
}
