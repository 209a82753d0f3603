using Kelmora.Bases;
using Kelmora.Engine.Collision;
using Kelmora.Missions;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Input;

public sealed partial class UXPlayDispatcher
{
    private const int MostHits = 16;

    /// <summary>The layers of things that can be picked.</summary>
    public int PickLayer;

    private readonly RayHit[] _raycastHits = new RayHit[MostHits];

    /// <summary>Says what a shape stands for, or nothing.</summary>
    public interface IRaycastFilter<out T>
    {
        T? GetItemFromCollider(Component collider);
    }

    /// <summary>The thing whose icon the player saw there, or a ring around it.</summary>
    public Component? FindMarked(Vector2 screen)
    {
        screen = FindSeenPlace(screen);
        return PlayUI?.EntityIcons?.GetObjectNoLoad()?.FindTarget(screen) ?? FindRinged(screen);
    }

    private Component? FindRinged(Vector2 screen) => PlayUI?.TapIndicator?.GetObjectNoLoad()?.FindTarget(screen);

    /// <summary>A sign stands for its mission, also over a bare place, or before something else.</summary>
    public void TakeUpSign(Vector2 screen)
    {
        if (PlayUI?.EntityIcons?.GetObjectNoLoad()?.FindMission(FindSeenPlace(screen)) is { } mission)
            World?.Squad?.TakeUp(mission);
    }

    /// <summary>There is a sign, over a thing or over a bare place.</summary>
    public bool IsMarked(Vector2 screen) => PlayUI?.EntityIcons?.GetObjectNoLoad()?.HasIconAt(screen) == true;

    /// <summary>A press there would do something to a thing, throw or build what is in hand, or turn the view, not just send the squad over the land.</summary>
    public bool IsMeant(Vector2 screen)
    {
        if (CameraKeys.IsHeld || IsMarked(screen) || FindMarked(screen) is not null
            || PlayUI?.Play is { AbilityManager.ActiveAbility: not null } or { PlacementManager.IsActive: true })
            return true;
        if (CameraManager.FindMainCamera() is not { } main || RaycastEntity(GetSight(main, screen)) is not { } entity || entity is ESoldier or ESlotBase)
            return false;
        return entity is IEntityTappable or IEntityDraggable or IEntityOrderOnClick or IEntitySelectable
            || IsExploring && GameInteractions?.EntityOrder?.CanInteractForEntity(entity) == true;
    }

    /// <summary>The thing that a ray meets first; its bare collider when that belongs to none.</summary>
    public Component? RaycastEntity(Ray ray)
    {
        if (!Colliders.Raycast(ray, PickLayer, out var hit))
            return null;
        var first = hit.Collider.GetAbove<IPlayItem>() as Component ?? hit.Collider;
        if (first is ESatellite { State: ESatellite.States.FlyingNoTap })
            first = FindBehind(ray) ?? first;
        if (IsExploring)
            first = FindBeast(ray, first)!;
        return FindCrate(first, ray) is { } crate && crate.CanBeOpened() ? crate : first;
    }

    /// <summary>The beast there, or else the thing: he hides nothing that can be pressed, but whoever strikes a beacon stands before it.</summary>
    public Component? FindBeast(Ray ray, Component? thing)
    {
        if (thing is null or EBaseActivator)
            foreach (var one in World?.Targetables?.Damageables ?? [])
                if (one is EBoss beast && beast.IsMet(ray))
                    return beast;
        return thing;
    }

    /// <summary>The first thing that is no empty balloon: nobody wants one when it drifts across what he presses.</summary>
    private Component? FindBehind(Ray ray)
    {
        var count = Colliders.RaycastAll(ray, PickLayer, _raycastHits, float.MaxValue);
        foreach (var hit in _raycastHits.AsSpan(0, count))
            if (hit.Collider.GetAbove<IPlayItem>() is Component thing and not ESatellite { State: ESatellite.States.FlyingNoTap })
                return thing;
        return null;
    }

    /// <summary>
    /// The crate that a press on its slot means, or on a house from behind which it looks out. A turret is pressed itself: it can be carried.
    /// </summary>
    private ECrate? FindCrate(Component first, Ray ray) => first switch
    {
        ESlotBase slot => slot.BoundItem as ECrate,
        EBuilding house and not ETurret =>
            RaycastEntity<ECrate>(ray, float.MaxValue, null) is { } crate && ReferenceEquals(crate.Segment, house.Segment) ? crate : null,
        _ => null,
    };

    /// <inheritdoc cref="RaycastEntity{T}(Ray, float, int, IRaycastFilter{T})"/>
    public T? RaycastEntity<T>(Ray ray, float maxDistance, IRaycastFilter<T>? filter) where T : class =>
        RaycastEntity(ray, maxDistance, PickLayer, filter);

    /// <summary>The nearest thing of a kind along a ray, also behind others.</summary>
    public T? RaycastEntity<T>(Ray ray, float maxDistance, int pickLayer, IRaycastFilter<T>? filter) where T : class
    {
        var count = Colliders.RaycastAll(ray, pickLayer, _raycastHits, maxDistance);
        foreach (var hit in _raycastHits.AsSpan(0, count))
            if ((filter is null ? hit.Collider.GetAbove<T>() : filter.GetItemFromCollider(hit.Collider)) is { } item)
                return item;
        return null;
    }
}
