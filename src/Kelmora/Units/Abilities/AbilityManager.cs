using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Rendering;

namespace Kelmora.Units;

/// <summary>Lets the player choose a place for an ability, and sets it off there.</summary>
public sealed class AbilityManager : Component, IPlacementInterface
{
    /// <summary>How far from the squad an ability reaches.</summary>
    private const float Reach = 8;

    /// <summary>Marks the place.</summary>
    public SceneObject? VisualsTemplate;

    private PlacementData _placement;

    public struct PlacementData
    {
        public World? World;
        public Squad? Source;
        public Ability? Ability;
        public bool IsValid;
        public Vector3 Position;

        /// <summary>Moves with the place, and ends with the choice.</summary>
        public SceneObject? Visuals;

        public InstancedBatch<InstancedReticle.Instance>.Reference Reticle;
        public Action<bool>? OnResult;
    }

    public PlacementData Placement => _placement;

    /// <summary>What is being placed.</summary>
    public Ability? ActiveAbility => _placement.Ability;

    public bool IsActive => _placement.Ability is not null;
    public bool IsPlacementValid => _placement.IsValid;

    public Vector3 Location
    {
        get => _placement.Position;
        set => SetLocation(value);
    }

    /// <summary>It looks the same from everywhere.</summary>
    public int Orientation
    {
        get => 0;
        set { }
    }

    /// <summary>Starts to choose a place; without need of one it is set off at once.</summary>
    /// <param name="onResult">Told whether anything came of it; not told when the choice is broken off.</param>
    public void Begin(World world, Squad? squad, Ability ability, Action<bool> onResult)
    {
        Cancel();
        _placement = new PlacementData { World = world, Source = squad, Ability = ability, OnResult = onResult };
        if (world.InstancedReticle is { } reticles)
            _placement.Reticle = reticles.CreateInstance(VisualsTemplate);
        if (CameraManager.FindMainCamera() is { } camera)
            SetLocation(camera.ProjectViewportToWorld(new Vector2(0.5f), Vector3.UnitY, 0));
        if (!ability.RequireLocation)
            Submit();
    }

    public void SetLocation(Vector3 position)
    {
        if (_placement.Source is { } squad)
        {
            var way = (position - squad.GetPosition()) with { Y = 0 };
            if (way.LengthSquared() > Reach * Reach)
            {
                // Up or down a slope it lies on the land as well, not in it.
                position = squad.GetPosition() + way.Unit() * Reach;
                position.Y = _placement.World!.GetHeightAt(position + Vector3.UnitY);
            }
        }
        _placement.Position = position;
        _placement.IsValid = true;
        if (_placement.Visuals.IsAlive())
            _placement.Visuals.Transform.Position = position;
        if (_placement.Reticle.IsValid)
            _placement.Reticle.Position = position;
    }

    /// <summary>The place stays within reach while the squad walks on.</summary>
    protected override void OnFrame()
    {
        if (IsActive)
            SetLocation(_placement.Position);
    }

    public void Cancel()
    {
        _placement.Visuals?.Destroy();
        _placement.Reticle.Dispose();
        _placement = default;
    }

    public bool Submit()
    {
        var chosen = _placement;
        // Whoever hears the result may begin the next one.
        Cancel();
        if (chosen.Ability is { } ability)
            chosen.OnResult!(ability.InvokeAbility(chosen.World!, chosen.Source, chosen.Position));
        return true;
    }
}
