using System.Threading.Tasks;
using Kelmora.Engine.Animation;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Rendering;

namespace Kelmora.Units;

/// <summary>Everybody who moves by his own will: soldiers, people of the bases, vehicles.</summary>
public class EUnit : MonoEntity, IEntityTyped, IEntitySounds
{
    protected const float PersonHeight = 1;
    protected const int BodyLayer = 0;
    protected const float AnimationFade = 0.1f;

    private static readonly Vector3 HalfSize = new(0.3f, 0.5f, 0.3f);

    public EntityType? Type;

    /// <summary>None while it is not loaded, and for what has no figure.</summary>
    public AnimatorModel? Model;

    /// <summary>The look. Becomes a copy of the unit's own with the first weapon.</summary>
    public PlayerCustomizations? Customizations;

    public EI_Weapon? Weapon;

    /// <summary>Heard as it begins to speak.</summary>
    public AudioClipBundle? TalkSound;

    protected TaskTarget currentTarget;

    EntityType? IEntityTyped.Type => Type;

    AudioClipBundle? IEntitySounds.SelectSound => Type?.Sound_Select;

    /// <summary>Where it stands among others.</summary>
    public INPCContainer? NPCContainer { get; set; }

    /// <summary>What it aims at, and where it goes.</summary>
    public TaskTarget CurrentTarget => currentTarget;

    /// <summary>The weapon in its hands, ready to fire.</summary>
    public ModelBoundWeapon? WeaponBinding { get; private set; }

    public Animator? Animator => Model.IsAlive() && Model.Animator.IsAlive() ? Model.Animator : null;

    /// <summary>Distances to what one aims at are measured from here, or nobody would ever be near.</summary>
    protected Vector3 Chest => Position + Vector3.UnitY * AimHeight;

    /// <summary>The animator, while the model is shown.</summary>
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

    /// <summary>The hands change at once; it fires as soon as the weapon is fitted to the model.</summary>
    public async ValueTask EquipWeapon(EI_Weapon? weapon)
    {
        if (ReferenceEquals(weapon, Weapon) && ReferenceEquals(WeaponBinding?.Weapon, weapon))
            return;
        Weapon = weapon;
        var binding = weapon is null || !Model.IsAlive() ? null : await Model.BindWeapon(World, weapon);
        if (!this.IsAlive() || weapon is not null && binding is null && Model.IsAlive())
            return;
        // Another one may have been taken up meanwhile. The last one counts, also for how the body moves.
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

    /// <summary>Whether it obeys: not while its body is busy with something that cannot be broken off.</summary>
    public virtual bool GetIsControllable() =>
        ActiveAnimator is not { } animator || animator.GetLatestStateInfo(BodyLayer).Tag is not ("Uncontrollable" or "Air");

    /// <summary>1 in view, -1 out of view, 0 undecided.</summary>
    public virtual int GetIsVisible()
    {
        if (CameraManager.DisableCameras || CameraManagerZombies.Instance is not { } cameras)
            return 0;
        return cameras.Frustum.GetIsVisible(Position + Vector3.UnitY, HalfSize) ? 1 : -1;
    }

    public void UpdateVisibility()
    {
        if (Model.IsAlive() && GetIsVisible() is var visible and not 0)
            Model.SetVisible(visible > 0);
    }
}
