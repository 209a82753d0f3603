using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Bases;

/// <summary>The beacon: raised by hand it wakes its base, and draws the horde. Soldiers can go inside.</summary>
public partial class EBaseActivator : ERaisedBuilding, IEntityDamageable, IEntityHostility, IEntityContainerSegmented, IInteractable,
    IEntityOrderOnClick, IGarrisonTarget
{
    /// <summary>The player may have it raised.</summary>
    public bool EnablePlayerActivation = true;

    /// <summary>When it is done, a mob comes for it.</summary>
    public bool EnableMobOnActivation = true;

    /// <summary>Where a won battle is celebrated.</summary>
    public Transform? EmitterPivot;

    public Engine.Particles.ParticleSystem? CompleteParticles;
    public AudioClipBundle? Sound_BattleComplete;
    public AudioClipBundle? Sound_Activating;
    public AudioClipBundle? Sound_Upgrading;

    private AudioManager.PlayInstance _upgradeSound;

    bool IEntityContainer.IsRegistered => IsRegistered;

    public int GetTargetId() => ZombieTargetable.GetTargetId();
    public Hostilities GetHostility(Component? source) => Hostilities.Friendly;

    /// <summary>Just before its door.</summary>
    public Vector3 GetInteractPosition(MonoEntity? source) => Transform.PointToWorld(Vector3.UnitZ);

    public void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target) { }

    /// <summary>Who is inside belongs to it, and to nothing else.</summary>
    public void RegisterEntity(MonoEntity entity, bool enable) { }

    public override void SetContainer(IEntityContainer? container)
    {
        FollowLevel(Segment, false);
        base.SetContainer(container);
        FollowLevel(Segment, true);
    }

    /// <summary>Its base is being upgraded.</summary>
    public virtual void SetUpgradingState(bool enable)
    {
        Animator?.SetBool("Upgrading", enable);
        _upgradeSound.Stop();
        if (enable)
            _upgradeSound = Sound_Upgrading.Begin().SetPosition(Position).SetLooping(true).RequireInstance().Play();
    }

    /// <summary>As a save has it: up, or not begun.</summary>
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
        // One that was only mended wakes nobody.
        var isRaised = state == BuildStates.Built && Play is { IsLoaded: true } && Segment is not { IsPowered: true };
        if (isRaised && EnableMobOnActivation)
            CallMob();
        Segment?.UpdateState();
        if (isRaised && Segment is { IsPowered: true })
            Game.Instance?.PlayUI?.ShowBaseActivated(Segment);
    }

    /// <summary>Calls a crowd to the beacon, drawn by its light.</summary>
    private void CallMob()
    {
        if (World?.ZombieMobSystem is not { } mobs || !mobs.CanSpawnMob)
            return;
        mobs.BeginInvoke(0);
        mobs.SetMobTarget(0, Position);
        mobs.EndInvoke(0);
    }
}
