using System.Threading.Tasks;
using Kelmora.Engine.Animation;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Rendering;

namespace Kelmora.Units;

/// <summary>Anything that moves by itself: soldiers, people of the bases, vehicles.</summary>
public class EUnit : MonoEntity, IEntityTyped, IEntitySounds
{
    protected const float PersonHeight = 1;
    protected const int BodyLayer = 0;
    protected const float AnimationFade = 0.1f;

    private static readonly Vector3 HalfSize = new(0.3f, 0.5f, 0.3f);

    public EntityType? Type;

    /// <summary>The figure; null while it is not loaded, and for a unit without one.</summary>
    public AnimatorModel? Model;

    /// <summary>The look of the figure. With the first weapon it becomes the unit's own copy.</summary>
    public PlayerCustomizations? Customizations;

    public EI_Weapon? Weapon;

    /// <summary>Played when the unit begins to speak.</summary>
    public AudioClipBundle? TalkSound;

    protected TaskTarget currentTarget;

    EntityType? IEntityTyped.Type => Type;

    AudioClipBundle? IEntitySounds.SelectSound => Type?.Sound_Select;

    /// <summary>The container that gives the unit its place among others; null for none.</summary>
    public INPCContainer? NPCContainer { get; set; }

    /// <summary>What the unit aims at, and where it goes.</summary>
    public TaskTarget CurrentTarget => currentTarget;

    /// <summary>The weapon in the unit's hands, ready to fire.</summary>
    public ModelBoundWeapon? WeaponBinding { get; private set; }

    public Animator? Animator => Model.IsAlive() && Model.Animator.IsAlive() ? Model.Animator : null;

    /// <summary>
    /// From here distances to a target are measured; it is as high above the ground as the point of a target that is aimed at.
    /// </summary>
    protected Vector3 Chest => Position + Vector3.UnitY * AimHeight;

    /// <summary>The animator while the figure is shown; otherwise null.</summary>
    protected Animator? ActiveAnimator => Animator is { SceneObject.IsLive: true } animator ? animator : null;

    public override void Initialise(MonoEntity? template)
    {
        base.Initialise(template);
        SetCustomizations(Customizations);
    }

    public void SetCustomizations(PlayerCustomizations? customizations)
    {
        if (!customizations.IsAlive())
            return;
        Customizations = customizations;
        if (Model.IsAlive() && Model.Model.IsAlive())
            customizations.ApplyItems(Model.Model);
    }

    public void UpdateModel() => SetCustomizations(Customizations);

    public virtual void SetNPCContainer(INPCContainer? container)
    {
        if (ReferenceEquals(container, NPCContainer))
            return;
        NPCContainer?.RegisterNPC(this, false);
        NPCContainer = container;
        NPCContainer?.RegisterNPC(this, true);
    }

    /// <summary>Changes the weapon. The unit can fire as soon as the weapon is fitted to its figure.</summary>
    public async ValueTask EquipWeapon(EI_Weapon? weapon)
    {
        if (ReferenceEquals(weapon, Weapon) && ReferenceEquals(WeaponBinding?.Weapon, weapon))
            return;
        Weapon = weapon;
        var binding = weapon is null || !Model.IsAlive() ? null : await Model.BindWeapon(World, weapon);
        if (!this.IsAlive() || weapon is not null && binding is null && Model.IsAlive())
            return;
        // The unit may have got another weapon meanwhile. Only the last one counts, also for how the body moves.
        if (ReferenceEquals(weapon, Weapon))
            SetWeaponBinding(binding);
        if (!ReferenceEquals(weapon, Weapon) || weapon is null)
            Model?.Model?.SetOverrideController(Weapon?.AnimOverride);
    }

    public virtual void SetWeaponBinding(ModelBoundWeapon? binding)
    {
        if (!Customizations.IsAlive() || !Model.IsAlive())
        {
            WeaponBinding = binding;
            return;
        }
        if (!Customizations.IsClone)
            Customizations = Customizations.CloneSelf();
        using (var scope = Customizations.BeginScope())
        {
            if (WeaponBinding is { } old && !scope.Remove(old.Visuals))
                Log.Error("Failed to remove weapon", this);
            WeaponBinding = binding;
            if (binding is not null && !scope.Add(binding.Visuals))
                Log.Error("Failed to add weapon", this);
        }
        if (!Customizations.ApplyItems(Model.Model))
            Log.Message("Weapon binding was changed but model did not get updated", this);
    }

    /// <summary>Whether the unit obeys orders. False while its body does something that cannot be interrupted.</summary>
    public virtual bool GetIsControllable() =>
        ActiveAnimator is not { } animator || animator.GetLatestStateInfo(BodyLayer).Tag is not ("Uncontrollable" or "Air");

    /// <summary>1 in view, -1 out of view, 0 undecided.</summary>
    public virtual int GetIsVisible()
    {
        if (CameraManager.DisableCameras || CameraManagerZombies.Instance is not { } cameras)
            return 0;
        var (middle, camera) = (Position + Vector3.UnitY, cameras.MainCamera);
        // A unit whose middle the near plane cuts off is left out whole, or its farther parts would still float in the picture.
        var isBefore = Vector3.Dot(camera.Transform.Forward, middle - camera.Transform.Position) > camera.Near;
        return isBefore && cameras.Frustum.GetIsVisible(middle, HalfSize) ? 1 : -1;
    }

    public void UpdateVisibility()
    {
        if (Model.IsAlive() && GetIsVisible() is var visible and not 0)
            Model.SetVisible(visible > 0);
    }
}
