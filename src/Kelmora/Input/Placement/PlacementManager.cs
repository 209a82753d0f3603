using Kelmora.Bases;
using Kelmora.Engine.Collision;
using Kelmora.Foundation;
using Kelmora.Terrain;

namespace Kelmora.Input;

/// <summary>
/// Places new buildings on the building grounds of bases: shows a preview where they fit, then pays and builds.
/// </summary>
public partial class PlacementManager : Component, IPlacementInterface
{
    // The squared distance from which the preview snaps to a place where it fits.
    private const float SnapRange2 = 9;

    private const float SameTurn = 0.999999f;

    /// <summary>
    /// The construction site with which a new building begins. Without it, the building is complete at once.
    /// </summary>
    public EBuildingConstruction? ConstructionTemplate;

    /// <summary>True when the preview leans towards the point that the player chose.</summary>
    [NotAuthored] public bool UsePositionOver;

    private readonly List<BaseBuildArea> _buildAreas = [];
    private PlacementData _placement = PlacementData.Default;

    public Play? Play { get; private set; }

    /// <summary>The kind of building that is placed, or the building that is moved; null for none.</summary>
    public EBuilding? SelectedType { get; private set; }

    /// <summary>The preview of a new building, or null.</summary>
    public EBuilding? Instance { get; private set; }

    public IReadOnlyList<BaseBuildArea> BuildAreas => _buildAreas;
    public ref readonly PlacementData Placement => ref _placement;
    public bool IsActive => SelectedType is not null;
    public bool IsPlacementValid => _placement.IsValid;

    public Vector3 Location
    {
        get => _placement.Position.Value;
        set => SetLocation(value);
    }

    public int Orientation
    {
        get => _placement.Orientation.Value;
        set => SetOrientation(value);
    }

    public bool GetCanBuild(EBuilding? type) =>
        type?.Type is { } kind && Play is { } play && play.CanAfford(type.GetTemplateCost(null)) && play.CanAfford(kind.SupplyCost);

    public void RegisterBuildArea(BaseBuildArea area, bool enable) => _buildAreas.AddRemove(area, enable);

    /// <summary>Shows a preview of a kind of building on the ground nearest to the middle of the view.</summary>
    public void BeginPlacement(EBuilding? type, Action<BuildResult>? onResult)
    {
        CancelPlacement();
        if (type is null)
            return;
        SelectedType = type;
        Instance = MakePreview(type);
        _placement = new PlacementData { OnResult = onResult };
        if (CameraManager.FindMainCamera() is { } main && FindGround(UXPlayDispatcher.GetSight(main, Engine.Devices.InputState.Screen.Center)) is { } seen)
            SetLocation(FindRoom(type, seen) ?? seen);
        if (IsGroundFull && Game.Instance?.PlayUI is { } hud)
            hud.ShowRefusal(Refusal, Instance.Transform);
    }

    /// <summary>Tells the player why the building can't stand where the preview is.</summary>
    public string Refusal =>
        IsGroundFull ? "No room is left for it on this ground. Whatever is sold makes some." : "Not here. It needs free room on the planks.";

    /// <summary>Whether the building fits nowhere on this ground, in any rotation.</summary>
    private bool IsGroundFull
    {
        get
        {
            if (SelectedType is not { } type || _placement.IsValid || _placement.Container.Value is not { } ground)
                return false;
            for (var orientation = 0; orientation < 4; orientation++)
                if (ground.GetNearestValidLocation(type, ground.Transform.Position, orientation).IsValid)
                    return false;
            return true;
        }
    }

    /// <summary>Picks up a building, to put it elsewhere.</summary>
    public void BeginPlacementDirect(EBuilding building)
    {
        CancelPlacement();
        SelectedType = building;
        _placement = PlacementData.Default with
        {
            SourceInstance = building,
            SourceContainer = building.Container,
            SourcePosition = building.Transform.Position,
            SourceRotation = building.Transform.Rotation,
            Orientation = new(building.BuildArea?.GetOrientation(building) ?? 0),
        };
        building.SetContainer(null);
    }

    /// <summary>
    /// Ends the placement without a result. A building that was picked up goes back to its old place.
    /// </summary>
    public void CancelPlacement()
    {
        var ended = End();
        if (ended.SourceInstance is { } source && source.IsAlive())
        {
            source.Transform.Position = ended.SourcePosition;
            source.Transform.Rotation = ended.SourceRotation;
            source.SetContainer(ended.SourceContainer);
        }
        ended.OnResult?.Invoke(BuildResult.Invalid);
    }

    void IPlacementInterface.Cancel() => CancelPlacement();
    bool IPlacementInterface.Submit() => PerformPlacement().IsSuccess;

    public void SetLocation(Vector3 pos) => SetLocation(pos, _placement.Orientation.Value);
    public void SetOrientation(int orientation) => SetLocation(_placement.Position.Value, orientation);

    /// <summary>Moves the preview to the nearest place where it fits, if there is one near enough.</summary>
    public void SetLocation(Vector3 pos, int orientation)
    {
        orientation &= 3;
        var snapped = FindPlace(pos, orientation, out var area);
        _placement.IsValid.SetChecked(snapped is not null);
        var place = snapped ?? pos;
        if (Vector3.DistanceSquared(place, _placement.Position.Value) >= 1e-10f)
            _placement.Position.Set(place);
        if (!ReferenceEquals(_placement.Container.Value, area))
            _placement.Container.Set(area);
        if (_placement.Orientation.Value != orientation)
            _placement.Orientation.Set(orientation);
        if (area is not null)
        {
            var rotation = area.Transform.Rotation * Turn.Look(BaseBuildArea.GetForward(orientation).Y(0));
            if (!(Quaternion.Dot(rotation, _placement.Rotation.Value) > SameTurn))
                _placement.Rotation.Set(rotation);
        }
        _placement.PositionOver.Set(pos - place);
        UpdateInstancePosition();
    }

    /// <summary>Pays for the building and puts it where the preview is.</summary>
    public virtual BuildResult PerformPlacement()
    {
        if (_placement.SourceInstance is { } source)
            return PutDown(source);
        if (SelectedType is not { Type: not null } template || !_placement.IsValid || Play is not { World: { } world } play)
            return BuildResult.Invalid;
        var cost = template.GetTemplateCost(null);
        if (!play.Consume(cost))
            return BuildResult.InsufficientCost;
        if (template is ETurret { Type: { } turret })
            world.ChallengeSystem?.NotifyTurretBuy(turret, cost);
        var result = new BuildResult(Build(template, _placement.Container.Value ?? (IEntityContainer)world));
        End().OnResult?.Invoke(result);
        return result;
    }

    partial void UpdateGrid();

    protected override void OnCreate() => Play = Get<Play>();

    protected override void OnAfterFrame()
    {
        UpdateInstancePosition();
        UpdateGrid();
    }

    /// <summary>
    /// Clears the placement and returns its last state. Only then may listeners be told, because they can begin another
    /// one.
    /// </summary>
    private PlacementData End()
    {
        var ended = _placement;
        var preview = Instance;
        _placement = PlacementData.Default;
        Instance = null;
        SelectedType = null;
        if (!preview.IsAlive())
            return ended;
        Play?.FollowSquad();
        preview.SceneObject.Destroy();
        return ended;
    }

    private BuildResult PutDown(EBuilding source)
    {
        SetLocation(source.Transform.Position);
        if (!_placement.IsValid)
        {
            CancelPlacement();
            return BuildResult.Invalid;
        }
        var ended = End();
        source.Transform.Position = ended.Position.Value;
        source.Transform.Rotation = ended.Rotation.Value;
        source.SetContainer(ended.Container.Value);
        var result = new BuildResult(source);
        ended.OnResult?.Invoke(result);
        return result;
    }

    private EBuilding Build(EBuilding template, IEntityContainer container)
    {
        var parent = ((Component)container).SceneObject;
        var building = Place(template);
        MonoEntity standing = building;
        if (ConstructionTemplate.IsAlive())
        {
            var site = Place(ConstructionTemplate);
            site.InitialiseInstance(building);
            site.SceneObject.Active = true;
            standing = site;
        }
        standing.SetContainer(container);
        return building;

        T Place<T>(T kind) where T : EBuilding
        {
            var copy = Engine.Template.Instantiate(kind, parent, active: false);
            copy.Transform.Position = _placement.Position.Value;
            copy.Transform.Rotation = _placement.Rotation.Value;
            copy.SceneObject.Active = true;
            copy.Initialise(kind);
            return copy;
        }
    }

    private Vector3? FindGround(Ray sight) =>
        Play?.World is { } world && world.Raycast(sight, out var hit, 0) ? hit.Position
        : sight.Hit(new Plane(Vector3.UnitY, 0), out var distance) ? sight.At(distance) : null;

    /// <summary>
    /// Finds a free place in a corner of the building ground in view, because a building in the middle would leave no
    /// room for others.
    /// If the ground is full, gives its middle, where the preview shows that. Grounds of other bases are out of view.
    /// </summary>
    private Vector3? FindRoom(EBuilding type, Vector3 seen)
    {
        FindPlace(seen, 0, out var ground);
        if (ground is null)
            return null;
        var room = new BaseBuildArea.LocationData(ground.Transform.Position, 0, float.MaxValue);
        foreach (var corner in ground.Nodes)
            if (ground.GetNearestValidLocation(type, ground.Transform.PointToWorld(corner.Position.AppendY(0)), 0) is var free
                && free.Distance2 < room.Distance2)
                room = free;
        return room.Position;
    }

    private Vector3? FindPlace(Vector3 pos, int orientation, out BaseBuildArea? area)
    {
        area = null;
        Vector3? place = null;
        float best = SnapRange2, nearest = float.MaxValue;
        if (SelectedType is not { } type)
            return null;
        foreach (var candidate in _buildAreas)
        {
            if (!candidate.CanBuildType(type))
                continue;
            var location = candidate.GetNearestValidLocation(type, pos, orientation);
            if (location.Distance2 < best)
                (place, best, area) = (location.Position, location.Distance2, candidate);
            var distance = Vector3.DistanceSquared(candidate.Transform.Position, pos);
            if (place is null && distance < nearest)
                (nearest, area) = (distance, candidate);
        }
        return place;
    }

    /// <summary>Makes a copy of a building that is visible, but blocks neither soldiers nor rays.</summary>
    private EBuilding MakePreview(EBuilding type)
    {
        var preview = Engine.Template.Instantiate(type, SceneObject, active: false);
        using var solids = new StaticList<Component>();
        preview.GetBelow(solids.Items, includeOff: true);
        foreach (var solid in solids)
            if (solid is NavObstacle or Collider)
                solid.Enabled = false;
        preview.SceneObject.Active = true;
        return preview;
    }
}
