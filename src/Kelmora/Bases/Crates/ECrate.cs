using Kelmora.Engine.Animation;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Bases;

/// <summary>A crate in a slot, which opens at a click. Turrets arrive in crates.</summary>
public partial class ECrate : EBuilding, IEntityInteractor, IEntityTappable, IEntityTappableCondition, IConstructionCallback, ICustomizeConstruction,
    IFuseModel, IRefusing, ISerializable, IUpdatable
{
    private const float ShrinkDuration = 0.2f;
    private const float OpenDuration = 0.3f;
    private const float HologramLift = 0.75f;

    /// <summary>The template of what the crate holds; null for a random turret of its base.</summary>
    public MonoEntity? ItemTemplate;

    /// <summary>The level that the item gets; -1 for the level of its template.</summary>
    public int ItemLevel = -1;

    /// <summary>The layers of the slots that the crate can be moved to.</summary>
    public int InteractionMask;

    public AudioClipBundle? Sound_Open;
    public AnimationClip? AppearAnimation;
    public AnimationClip? BouceAnimation;
    public AnimationClip? OpenAnimation;
    public FuseEffectModel? FuseModel;

    private TimedEvent _isOpen;
    private ClipPlayer? _clip;
    private Updatables.Reference _updateBinding;

    FuseEffectModel? IFuseModel.FuseModel => FuseModel;

    public string? Refusal => _isOpen.IsSet || CanBeOpened() ? null
        : WaitsForLight ? "It opens once the beacon here burns." : "The drone brings it in, to a free ring.";

    /// <summary>True while the crate lies in a dark base, where it can't be opened.</summary>
    private bool WaitsForLight => Segment is { Mode: < BaseSegment.Modes.Triggered };

    /// <summary>True when the base has light and the slot accepts what the crate holds.</summary>
    public bool CanBeOpened() => !_isOpen.IsSet && !WaitsForLight
        && Slot is { } slot && GetItemTemplate() is { } item && slot.AcceptsEntity(item);

    public float GetTappableScore(UXGameInteractionDispatcher interaction, Performance performance) => CanBeOpened() ? 1 : 0;

    public void NotifyTapped(UXEntityTapInteraction interaction, Performance performance)
    {
        if (_isOpen.IsSet)
            return;
        if (Play is { } play)
            play.GameActions.BaseActionCount++;
        ForceOpen();
    }

    public void ForceOpen()
    {
        World?.Selection?.RemoveItem(this);
        _isOpen.Set();
        Sound_Open.Begin().SetPosition(Position).Play();
        var (slot, container, template, play) = (Slot, Container, GetItemTemplate(), Play);
        var level = ItemTemplate is null && ItemLevel < 0 ? GetLevelOf(template) : ItemLevel;
        SetContainer(null);
        if (template is not null && container is not null)
            Unpack(template, level, container, slot, play);
        // When the turret was fused into another one at once, the crate is gone already.
        if (!this.IsAlive())
            return;
        ForcePlayAnimation(OpenAnimation);
        RequireUpdate();
    }

    /// <summary>The template of what the crate holds, or of a random turret.</summary>
    public MonoEntity? GetItemTemplate() => ItemTemplate ?? (Slot?.Segment is { } segment ? SelectTurretFor(segment) : null);

    /// <summary>
    /// Draws one of the turrets that the base accepts and its crates may hold. When there is none, the first that the base
    /// accepts.
    /// </summary>
    public ETurret? SelectTurretFor(BaseSegment segment)
    {
        if (segment.World?.Play?.TurretTypes is not { } turrets)
            return null;
        var quality = segment.StoreContext?.State;
        var (first, chosen, count) = (default(ETurret), default(ETurret), 0);
        foreach (var building in turrets)
        {
            if (building is not ETurret turret || !segment.GetAcceptsTurret(turret))
                continue;
            first ??= turret;
            if (turret.GlobalLevel < (quality?.CrateSpawnQualityMin ?? 0) || turret.GlobalLevel > (quality?.CrateSpawnQualityMax ?? 0))
                continue;
            if (Chance.Range(0, ++count) == 0)
                chosen = turret;
        }
        return chosen ?? first;
    }

    public void SetItemTemplate(MonoEntity? template)
    {
        ItemTemplate = template;
        if (template is ETurret { Type: { } type } && World?.ChallengeSystem?.GetIsTurretNew(type, 0) == true)
            MakeSpecial();
    }

    /// <summary>Lets the crate bounce, to draw the player's attention.</summary>
    public void MakeSpecial() => ForcePlayAnimation(BouceAnimation);

    /// <summary>Plays an animation from its beginning; null resets the crate to its still pose.</summary>
    public void ForcePlayAnimation(AnimationClip? clip)
    {
        if (clip is null)
        {
            if (_clip is null)
                return;
            _clip.Pause();
            _clip.Time = 0;
            return;
        }
        _clip ??= SceneObject.Add<ClipPlayer>();
        _clip.Clip = clip;
        _clip.Restart();
        RequireUpdate();
    }

    public EntityFilter GetInteractableFilter() => new EntityFilter_Slot<ESlotBuilding>(InteractionMask);

    /// <summary>Lifts the hologram above the slot while the crate is on its way.</summary>
    public void ModifyConstruction(ref ConstructionVisuals visuals)
    {
        if (visuals.Instance.IsAlive())
            visuals.Instance.Transform.Position += new Vector3(0, HologramLift, 0);
    }

    public void NotifyConstructed()
    {
        if (AppearAnimation is not null)
            ForcePlayAnimation(AppearAnimation);
        Slottable.SnapToPivot();
    }

    /// <summary>A crate can't be selected, because a click opens it.</summary>
    public override bool IsSelectable(UXEntitySelectInteraction? select, Performance? performance) => false;

    public override void RegisterSelf(bool enable)
    {
        base.RegisterSelf(enable);
        if (!enable)
            _updateBinding.Dispose();
    }

    /// <summary>Saves the kind of the turret inside, then its level.</summary>
    public virtual void Serialize(JBScope scope)
    {
        if (!scope.CanReadOrWrite())
            return;
        var id = (ItemTemplate as ETurret)?.Type?.FileId is { } own && FileIdExt.IsValidId(own) ? own : FileIdExt.InvalidId;
        scope.SerializeB128(ref id);
        if (scope.IsReading)
        {
            ItemTemplate = FileIdExt.IsValidId(id) ? Play?.TurretTypes?.FindByFileId(id) : null;
            if (ItemTemplate is null && FileIdExt.IsValidId(id))
                Log.Error($"Failed to find prefab for {id}", this);
        }
        if (!scope.CanReadOrWrite())
            return;
        var level = ItemLevel + 1;
        if (scope.SerializeVariant(ref level))
            ItemLevel = Math.Max(-1, level - 1);
    }

    public void OnUpdate()
    {
        if (_isOpen.IsSet)
        {
            if (_isOpen.TimeSinceEvent >= OpenDuration)
            {
                DestroySelf();
                return;
            }
            var part = Easing.StatefulBackIn(ShrinkDuration).Evaluate(_isOpen);
            Transform.LocalScale = Vector3.Lerp(Transform.LocalScale, default, Scalar.Clamp01(part));
        }
        else if (_clip is not { IsPlaying: true })
        {
            _updateBinding.Dispose();
        }
        else if (_clip.IsComplete && _clip.Clip is { IsLooping: false })
        {
            _clip.Pause();
        }
    }

    protected override void OnDestroy() => _updateBinding.Dispose();

    /// <summary>
    /// The lowest level that this kind of turret can have in the crates of the base; -1 for anything but a turret.
    /// </summary>
    private int GetLevelOf(MonoEntity? drawn) => drawn is ETurret { Type: { } type } && Segment?.StoreContext is { } store
        ? Math.Clamp(store.State.CrateSpawnQualityMin - type.BaseLevel, 0, Math.Max(type.LevelCount, 1) - 1)
        : -1;

    private void Unpack(MonoEntity template, int level, IEntityContainer container, ESlotBase? slot, Play? play)
    {
        var item = MonoEntityExt.Create(template, container, slot?.GetPivot() ?? Transform);
        if (level >= 0)
            (item as IEntitySetLevel)?.SetSelfLevel(level);
        if (item is ETurret turret)
        {
            turret.Slottable.SnapToPivot();
            var isNew = play?.NotifyTurretFused(turret) == true;
            play?.TurretFuse?.Begin(this, null, turret, isNew);
            play?.NotifyTurretCreated(turret);
        }
        else
        {
            (item as IEntitySlottable)?.Slottable.BeginAnimation(EntitySlottable.Animations.Spawn);
        }
    }

    private void RequireUpdate()
    {
        if (!_updateBinding.IsValid && (Play ?? Game.Instance?.Play) is { } play)
            _updateBinding = play.OnUpdate.Register(0, this);
    }
}
