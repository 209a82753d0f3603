using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Engine.Particles;
using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.Units;
using Kelmora.Zombies;

namespace Kelmora.Hud;

/// <summary>
/// All marks that a mission puts on one target. Some are shown all the time, others only while the mission asks for attention.
/// The caller that shows them has to hide them again.
/// </summary>
public sealed class TargetIndicator(IndicatorConfiguration configuration, GenericTarget target)
{
    private const string Rest = "Idle";

    /// <summary>How far the icon hangs above a small object, which it would cover otherwise.</summary>
    private const float AboveThings = 3;

    private UIEntityIconItem? _icon;
    private UIArrowIndicator.Instance? _arrowIndicator;
    private bool _hasReticle;
    private ParticleSystem? _sustainedParticles;
    private PathDisplay.Instance? _pathInstance;
    private UITutorial.Instance? _tutorialInstance;
    private GenericTarget _goal;

    public IndicatorConfiguration Configuration { get; } = configuration;
    public GenericTarget Target { get; } = target;
    public bool IsNotifying { get; private set; }

    /// <summary>
    /// The target that the player is sent to; none for an object that was used already. Of several sleepers the nearest, which
    /// stays the goal until it is dead.
    /// </summary>
    public GenericTarget Goal
    {
        get
        {
            if (Target.Component is ActivatableEntity { IsActivated: true })
                return default;
            if (Target is not { Component: ZSystem zombies, Context: IReadOnlyList<uint> ids })
                return Target;
            if (!_goal.IsAlive)
                _goal = FindNearest(zombies, ids);
            return _goal;
        }
    }

    /// <summary>True while the icon of the target is on the screen, so that no arrow is needed.</summary>
    public bool IsIconSeen => _icon is { SceneObject.IsLive: true, Transform: RectTransform { Parent: RectTransform area } disc }
        && area.Rect.Contains(disc.LocalPosition.AsVector2());

    private static World? World => Game.Instance?.Play?.World;

    /// <summary>The number of marked sleepers that are still alive; 0 when the target is no group of sleepers.</summary>
    public int CountSleepers()
    {
        var count = 0;
        if (Target is { Component: ZSystem zombies, Context: IReadOnlyList<uint> ids })
            for (var i = 0; i < ids.Count; i++)
                count += zombies.IsDead(ids[i]) ? 0 : 1;
        return count;
    }

    public void RegisterSelf(bool enable, bool notifying)
    {
        if (enable && Target == GenericTarget.None)
            return;
        IsNotifying = notifying;
        var isAsking = enable && notifying;
        if (!string.IsNullOrEmpty(Configuration.IconTemplate))
            With(static screen => screen.EntityIcons, icons => ShowIcon(icons, enable));
        ShowParticles(enable);
        if (Configuration.EnableIndicator)
            With(static screen => screen.ArrowIndicator, arrows => ShowArrow(arrows, isAsking));
        ShowReticles(isAsking);
        ShowPath(isAsking);
        if (Configuration.EnableTapIndicator)
            With(static screen => screen.TutorialUI, tutorial => ShowFinger(tutorial, isAsking));
        if (!string.IsNullOrEmpty(Configuration.CustomAnimation))
            (Target.Component as IEntityAnimatable)?.PlayAnimation(enable ? Configuration.CustomAnimation : Rest);
    }

    private void ShowIcon(UIEntityIcons icons, bool enable)
    {
        if (!enable)
        {
            icons.RemoveEntitySprite(ref _icon, Configuration.Icon);
            return;
        }
        // A beacon where a wave can be called has an icon of its own. No icon covers a beacon in a battle.
        Func<bool> enabler = Target.Component is BaseSegment segment
            ? () => !BaseStep.IsWaveNext(segment, filterSelected: false) && !segment.IsInBattle
            : () => Goal != GenericTarget.None;
        _icon ??= icons.RequireEntitySprite(Target, icons.GetPrefab(Configuration.IconTemplate), Configuration.Icon, enabler);
        var offset = Configuration.IconOffset;
        if (Target.Component is ActivatableEntity)
            offset.Y += AboveThings;
        if (_icon is not null && offset != default)
            _icon.Offset = offset;
    }

    private void ShowParticles(bool enable)
    {
        if (Configuration.SustainedParticles is not { } template || World?.Effects is not { } effects || enable == _sustainedParticles is not null)
            return;
        if (enable)
        {
            _sustainedParticles = effects.RequireInstance(template);
            _sustainedParticles.Transform.Position = Target.GetWorldPosition();
            return;
        }
        effects.ReturnInstance(template, _sustainedParticles!);
        _sustainedParticles = null;
    }

    private void ShowArrow(UIArrowIndicator arrows, bool enable)
    {
        if (enable)
        {
            _arrowIndicator ??= arrows.CreateTarget(this);
            return;
        }
        if (_arrowIndicator is { } arrow)
            arrows.RemoveTarget(arrow);
        _arrowIndicator = null;
    }

    /// <summary>Shows a ring below each sleeper of a group, or removes the rings.</summary>
    private void ShowReticles(bool enable)
    {
        if (enable == _hasReticle || Configuration.ReticleType is not { } template || World?.InstancedReticle is not { } reticles
            || Target.Component is not IBatchItemSystem group || Target.Context is not IReadOnlyList<uint> ids)
            return;
        _hasReticle = enable;
        for (var i = 0; i < ids.Count; i++)
            reticles.RegisterSystemInstance(group, ids[i], template, enable);
    }

    private void ShowPath(bool enable)
    {
        if (!Configuration.EnablePathDisplay || World is not { Effects.PathDisplay: { } paths } world)
            return;
        if (!enable)
            paths.ReturnInstance(ref _pathInstance);
        else if (_pathInstance is null && world.Squad is { } squad && GetTransform() is { } goal)
            _pathInstance = paths.CreateInstance(squad, goal);
    }

    private void ShowFinger(UITutorial tutorial, bool enable)
    {
        if (enable == _tutorialInstance is not null)
            return;
        // When there is a ribbon on the ground, the finger moves along it.
        _tutorialInstance ??= new()
        {
            Behaviour = UITutorial.Behaviours.MoveTo,
            Targets = [_pathInstance is null ? Target : new GenericTarget(World?.Effects?.PathDisplay, _pathInstance)],
        };
        tutorial.AddRemoveInstance(_tutorialInstance, enable);
        if (!enable)
            _tutorialInstance = null;
    }

    private static GenericTarget FindNearest(ZSystem zombies, IReadOnlyList<uint> ids)
    {
        var place = World?.Squad?.GetPosition() ?? default;
        var (nearest, least) = (ZSystem.InvalidZombieId, float.PositiveInfinity);
        for (var i = 0; i < ids.Count; i++)
            if (!zombies.IsDead(ids[i]) && Vector3.DistanceSquared(zombies.GetZombie(ids[i]).Position, place) is var distance && distance < least)
                (nearest, least) = (ids[i], distance);
        return GenericTarget.FromZombieId(zombies, nearest);
    }

    private Transform? GetTransform() => Target.Component switch
    {
        Transform transform => transform,
        Component component => component.Transform,
        _ => null,
    };

    /// <summary>Calls a method with a part of the HUD once that is loaded. Calls are made in the order of the requests.</summary>
    private static void With<T>(Func<UIPlay, CrossSceneReference<T>?> part, Action<T> act) where T : Component =>
        WithAsync(part, act).Forget();

    private static async ValueTask WithAsync<T>(Func<UIPlay, CrossSceneReference<T>?> part, Action<T> act) where T : Component
    {
        if (Game.Instance?.PlayUIRef is { } reference && await reference is { } screen && part(screen) is { } wanted && await wanted is { } panel)
            act(panel);
    }
}
