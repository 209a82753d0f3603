using Kelmora.Foundation;
using Kelmora.Hud;

namespace Kelmora.Bases;

/// <summary>Makes one turret of two equal ones, and shows that to the player.</summary>
public sealed partial class TurretFuse : Component
{
    private const string Refusal = "Cannot fuse";
    private const float PullDuration = 0.5f;
    private const float PlainDuration = 1;

    /// <summary>The effect that shows the parts flying.</summary>
    public FuseEffect? FuseEffect;

    /// <summary>The crate for turrets whose kind has no crate of its own.</summary>
    public ECrate? CrateTemplate;

    public BusyReference? Busy;

    /// <summary>Held while the player is shown a kind of turret that he never had before.</summary>
    public BusyReference? NewBusy;

    private readonly List<FuseEffect> _fuseEffectPool = [];
    // The turrets that are fused, or the crate that is opened.
    private readonly MonoEntity?[] _turrets = new MonoEntity?[2];
    private TimedEvent _isActive;
    private MonoEntity? _result;
    private bool _isNew;
    private Foundation.Busy _busy;

    private Play? Play => GetAbove<Game>()?.Play ?? Game.Instance?.Play;

    /// <summary>Fuses the other turret into the source. Null when they can't be fused; then the player is told why.</summary>
    public ETurret? FuseTurrets(ETurret source, ETurret? other)
    {
        var type = source.Type;
        var lamps = source.World?.BaseSegmentSystem?.ActiveSegmentCount;
        var contract = ComputeLevelContract(source);
        if (!contract.IsValid)
        {
            type?.Sound_MergeFail.Begin().SetPosition(source.Position).Play();
            Refuse(source, contract.Error);
            return null;
        }
        var (place, from, wages) = (source.Position, source.Segment, 2 * GetWages(source));
        var result = FulfilContract(contract);
        var fused = result as ETurret;
        type?.Sound_Merge.Begin().SetPosition(place).Play();
        var selection = fused?.World?.Selection ?? Play?.World?.Selection;
        selection?.Substitute(other, fused);
        selection?.Substitute(source, fused);
        if (result is ECrate crate)
            FollowCrate(crate, from, other is null ? null : type, wages, isWoken: crate.World?.BaseSegmentSystem?.ActiveSegmentCount > lamps);
        var isNew = fused is not null && Play?.NotifyTurretFused(fused) == true;
        Begin(source, other, fused, isNew);
        // A base that has lost its last turrets gets the next crate at once.
        if (result is ECrate && from?.GetTurretCount(-1, poweredOnly: true) == 0)
            from.Deliveries?.Hurry();
        return fused;
    }

    /// <summary>Shows how the sources become the result. The sources are destroyed; the result exists already.</summary>
    public void Begin(MonoEntity? first, MonoEntity? second, MonoEntity? result, bool isNew)
    {
        if (_isActive.IsSet)
            End();
        _turrets[0] = first;
        _turrets[1] = second;
        _result = result;
        _isNew = isNew;
        _isActive.Set();
        SceneObject.Active = true;
        (result as IFuseModelNotify)?.RegisterFusing(this, true);
        HoldBusy();
        if (RequireFuseEffect() is not { } effect)
            return;
        effect.Prime();
        foreach (var source in _turrets)
            if (source is IFuseModel model)
                effect.AppendSourceParts(source.Transform, model.FuseModel);
        if (result is IFuseModel { FuseModel: { } resultModel })
        {
            effect.AppendTargetParts(result.Transform, resultModel);
            if (!resultModel.IsStatic)
                result.SetVisibility(false);
        }
        effect.Begin();
        DestroySourceTurrets();
    }

    public void End()
    {
        DestroySourceTurrets();
        if (_result.IsAlive())
        {
            _result.SetVisibility(true);
            (_result as IFuseModelNotify)?.RegisterFusing(this, false);
            if (_isNew && (_result as IFuseModel)?.FuseModel is not { IsStatic: true })
                Game.Instance?.PlayUI?.ShowStructureUnlock(_result, 0);
        }
        _result = null;
        if (GetHasActive())
            return;
        _busy.Dispose();
        _isActive.Clear();
        SceneObject.Active = false;
    }

    /// <summary>Ends the effect, and keeps the sources that still exist.</summary>
    public void RevertAndEnd()
    {
        foreach (ref var turret in _turrets.AsSpan())
        {
            if (turret.IsAlive())
                turret.SceneObject.Active = true;
            turret = null;
        }
        End();
    }

    public bool GetHasActive()
    {
        foreach (var effect in _fuseEffectPool)
            if (effect.IsActive)
                return true;
        return false;
    }

    /// <summary>Returns an effect that is not running, or creates another one.</summary>
    public FuseEffect? RequireFuseEffect()
    {
        foreach (var effect in _fuseEffectPool)
            if (!effect.IsActive)
                return effect;
        if (FuseEffect is null)
            return null;
        var copy = Template.Instantiate(FuseEffect, FuseEffect.Transform.Parent?.SceneObject, active: true);
        _fuseEffectPool.Add(copy);
        return copy;
    }

    public void DestroySourceTurrets()
    {
        foreach (ref var turret in _turrets.AsSpan())
        {
            if (turret.IsAlive() && !ReferenceEquals(turret, _result))
                turret.DestroySelf();
            turret = null;
        }
    }

    protected override void OnCreate()
    {
        if (FuseEffect is not null)
            _fuseEffectPool.Add(FuseEffect);
    }

    protected override void OnFrame()
    {
        if (!_isActive.IsSet)
            SceneObject.Active = false;
        else if (FuseEffect is not null)
        {
            if (!GetHasActive())
                End();
        }
        else if (_result is not null)
        {
            if (_isActive.TimeSinceEvent > PlainDuration)
                End();
        }
        else if (_turrets[0] is { } goal && _turrets[1] is { } moving && goal.IsAlive() && moving.IsAlive())
        {
            var part = Easing.StatefulPowerIn(_isActive.TimeSinceEvent, Clock.FrameTime, PullDuration);
            moving.Transform.Position = Vector3.Lerp(moving.Position, goal.Position, Scalar.Clamp01(part));
        }
    }

    protected override void OnDestroy() => _busy.Dispose();

    private void HoldBusy()
    {
        if ((_isNew && NewBusy is not null ? NewBusy : Busy) is not { } reference)
            return;
        if (_busy.IsValid && _busy.BusyId < reference.Importance)
            _busy.Dispose();
        if (!_busy.IsValid)
            _busy = reference.CreateBusy();
    }

    /// <summary>Why a base doesn't fuse its equal turrets; null when it has none, or can fuse others by itself.</summary>
    public string? DescribeWait(BaseSegment segment)
    {
        if (segment.StoreContext?.FindBestFusePair(0) is not null)
            return null;
        foreach (var structure in segment.Structures)
            if (structure is ETurret { Type.NextUpgrade.Type: { } next } turret && segment.Structures.Exists(turret.IsLike))
                switch (ComputeLevelContract(turret, isQuestion: true))
                {
                    case { Error: TurretLevelMeta.Errors.RequireLevel }:
                        return DescribeLevel(next, segment);
                    case { Mode: TurretLevelMeta.Modes.MutateExternal, Slot: ESlotBase { Segment: { } home } }:
                        return $"The {next.Name} that two {turret.Name}s make goes to {home.Configuration.Name}: only you send it there.";
                }
        return null;
    }

    /// <summary>Says which level the base needs for a turret, and, unless it fights, what the player can do now to get there.</summary>
    private static string DescribeLevel(TurretType next, BaseSegment? segment) => $"The {next.Name} needs a base of level {next.RequiredSegmentLevel + 1}."
        + (segment is { IsInBattle: false, World: { } world } && (BaseStep.Find(world, segment) ?? new(segment, BaseStep.Deeds.Wait)) is { IsAtBeacon: true } step
            ? $" {step.Title}: {char.ToLowerInvariant(step.Note[0])}{step.Note[1..]}." : "");

    private static void Refuse(ETurret source, TurretLevelMeta.Errors error)
    {
        if (Game.Instance?.PlayUI is not { } hud)
            return;
        if (error != TurretLevelMeta.Errors.NoRoom)
        {
            hud.ShowMessage(Refusal, error == TurretLevelMeta.Errors.RequireLevel && source.Type?.NextUpgrade?.Type is { } next
                ? $"Try upgrading your base. {DescribeLevel(next, source.Segment)}" : "Try upgrading your base");
        }
        else if (FindSegmentFor(source.Type!.NextUpgrade!, source.World) is { } segment)
        {
            if (!hud.IsWatchingWave)
                hud.BeginViewSegment(segment);
            hud.ShowMessage(Refusal, "There is no room, fuse some turrets.");
        }
        else if (source.Segment?.GetMegaTurret() is { IsPowered: true })
        {
            hud.ShowMessage(Refusal, "These are the best there are. What they would light burns already.");
        }
        else
        {
            hud.ShowMessage(Refusal, "There is no room for this turret.");
        }
    }
}
