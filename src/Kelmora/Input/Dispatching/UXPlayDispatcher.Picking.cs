using Kelmora.Bases;
using Kelmora.Engine.Collision;
using Kelmora.Missions;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Input;

public sealed partial class UXPlayDispatcher
{
    private const int MostHits = 16;

    /// <summary>The layers of things that can be pressed.</summary>
    public int PickLayer;

    private readonly RayHit[] _raycastHits = new RayHit[MostHits];

    /// <summary>Finds the item that a collider belongs to; null when the collider is to be ignored.</summary>
    public interface IRaycastFilter<out T>
    {
        T? GetItemFromCollider(Component collider);
    }

    /// <summary>The thing whose icon or ring the player saw at a place on the screen, or null.</summary>
    public Component? FindMarked(Vector2 screen)
    {
        screen = FindSeenPlace(screen);
        return PlayUI?.EntityIcons?.GetObjectNoLoad()?.FindTarget(screen) ?? FindRinged(screen);
    }

    private Component? FindRinged(Vector2 screen) => PlayUI?.TapIndicator?.GetObjectNoLoad()?.FindTarget(screen);

    /// <summary>If the player pressed the sign of a mission, lets the squad take that up.</summary>
    public void TakeUpSign(Vector2 screen)
    {
        if (PlayUI?.EntityIcons?.GetObjectNoLoad()?.FindMission(FindSeenPlace(screen)) is { } mission)
            World?.Squad?.TakeUp(mission);
    }

    /// <summary>Whether there is a sign at a place on the screen, over a thing or over the ground.</summary>
    public bool IsMarked(Vector2 screen) => PlayUI?.EntityIcons?.GetObjectNoLoad()?.HasIconAt(screen) == true;

    /// <summary>
    /// Whether a press at a place does more than send the squad there: uses a thing, throws, builds or turns the view.
    /// </summary>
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

    /// <summary>The thing that a ray meets first; if the collider belongs to no thing, the collider.</summary>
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

    /// <summary>
    /// The beast on a ray, or else the given thing. Only a beacon gives way to a beast, which stands before it to
    /// strike it.
    /// </summary>
    public Component? FindBeast(Ray ray, Component? thing)
    {
        if (thing is null or EBaseActivator)
            foreach (var one in World?.Targetables?.Damageables ?? [])
                if (one is EBoss beast && beast.IsMet(ray))
                    return beast;
        return thing;
    }

    /// <summary>
    /// The first thing on a ray that is not an emptied balloon. Those drift across things that the player wants to
    /// press.
    /// </summary>
    private Component? FindBehind(Ray ray)
    {
        var count = Colliders.RaycastAll(ray, PickLayer, _raycastHits, float.MaxValue);
        foreach (var hit in _raycastHits.AsSpan(0, count))
            if (hit.Collider.GetAbove<IPlayItem>() is Component thing and not ESatellite { State: ESatellite.States.FlyingNoTap })
                return thing;
        return null;
    }

    /// <summary>
    /// The crate in a pressed slot, or behind a pressed house of the same base. Behind a turret none is looked for,
    /// because the turret itself can be carried.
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

    /// <summary>The nearest thing of a type along a ray, even behind other things.</summary>
    public T? RaycastEntity<T>(Ray ray, float maxDistance, int pickLayer, IRaycastFilter<T>? filter) where T : class
    {
        var count = Colliders.RaycastAll(ray, pickLayer, _raycastHits, maxDistance);
        foreach (var hit in _raycastHits.AsSpan(0, count))
            if ((filter is null ? hit.Collider.GetAbove<T>() : filter.GetItemFromCollider(hit.Collider)) is { } item)
                return item;
        return null;
    }
}
