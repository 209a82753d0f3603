using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Units;

/// <summary>A person whom the player does not command: he walks to the place of his target, and fights what he aims at.</summary>
public abstract partial class ENPCBase : EUnit, ICameraOnUpdate, IShootEvents, IShootHitIntercept, IEntityAnimatable, IDialogueHelper, ISerializable
{
    /// <summary>The figure, loaded when the person first comes into view.</summary>
    public CrossSceneReference<AnimatorModel>? ModelTemplate;

    public float AutoAttackRange = 12;
    public float Speed = 3;

    /// <summary>The dialogue template in which the person speaks; empty for one who doesn't speak.</summary>
    public string? DialogueTemplate;

    private bool _requiresPrewarm;
    private TimedEvent _shootTime;
    private int _animMelee;

    public override float AimHeight => PersonHeight;

    public bool IsPlayingAnimation(string name) => ActiveAnimator is { } animator && animator.GetLatestStateInfo(BodyLayer).Name == name;

    public void PlayAnimation(string name) => ActiveAnimator?.CrossFade(name, AnimationFade, BodyLayer);

    public string? GetDlgTemplate() => string.IsNullOrEmpty(DialogueTemplate) ? null : DialogueTemplate;

    public void PerformShot() => WeaponBinding?.PerformDueShots(currentTarget.Target.Value, this);

    public void PerformMelee() => WeaponBinding?.PerformMelee(currentTarget.Target.Value, this);

    public bool InterceptRaycast(ShootEffect effect, int index, Ray ray, out ShootHit hit)
    {
        hit = ShootHit.None;
        return false;
    }

    public void InterceptHit(ShootEffect effect, int index, in ShootHit hit) =>
        World?.IssueDamage(hit.Target, new DamageEvent(Math.Max(1, hit.Repeat), Position, default, this));

    public override void SetContainer(IEntityContainer? container)
    {
        base.SetContainer(container);
        PrepareModel();
        SetNPCContainer(Units.NPCContainer.GetNPCContainer(container));
    }

    public override void RegisterSelf(bool enable)
    {
        base.RegisterSelf(enable);
        CameraManagerZombies.Instance?.RegisterOnUpdate(this, enable);
    }

    /// <summary>
    /// Saves the container to which the person belongs. Orders are not saved: after loading, he stands at once where he goes first.
    /// </summary>
    public virtual void Serialize(JBScope scope)
    {
        var id = Container is IFileId { FileId: { } fileId } && FileIdExt.IsValidId(fileId) ? fileId : "";
        if (!scope.CanReadOrWrite() || !scope.SerializeB128(ref id) || World is not { } world)
            return;
        var container = string.IsNullOrEmpty(id) ? null : world.StaticEntities?.FindById(id) as IEntityContainer;
        container ??= world;
        if (!ReferenceEquals(container, Container))
            SetContainer(container);
        _requiresPrewarm = true;
    }

    protected override void OnFrame()
    {
        if (World is not null)
            Act();
    }

    /// <summary>Equips the weapon, in case the person was inactive when he got it.</summary>
    protected override void OnEnable() => PrepareModel();

    protected override void OnDisable() => Walker.Release();

    private void PrepareModel()
    {
        if (World is null || ActiveAnimator is not { } animator)
            return;
        _animMelee = animator.GetParameterHash("Melee");
        EquipWeapon(Weapon).Forget();
    }
}
