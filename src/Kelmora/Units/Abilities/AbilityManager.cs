using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Rendering;

namespace Kelmora.Units;

/// <summary>Lets the player choose a place for an ability, and sets it off there.</summary>
public sealed class AbilityManager : Component, IPlacementInterface
{
    /// <summary>How far from the squad an ability reaches, in metres.</summary>
    private const float Reach = 8;

    /// <summary>The template of the marker at the chosen place.</summary>
    public SceneObject? VisualsTemplate;

    private PlacementData _placement;

    public struct PlacementData
    {
        public World? World;
        public Squad? Source;
        public Ability? Ability;
        public bool IsValid;
        public Vector3 Position;

        /// <summary>Shown at the place while the player chooses it.</summary>
        public SceneObject? Visuals;

        public InstancedBatch<InstancedReticle.Instance>.Reference Reticle;
        public Action<bool>? OnResult;
    }

    public PlacementData Placement => _placement;

    /// <summary>The ability for which a place is being chosen; null for none.</summary>
    public Ability? ActiveAbility => _placement.Ability;

    public bool IsActive => _placement.Ability is not null;
    public bool IsPlacementValid => _placement.IsValid;

    public Vector3 Location
    {
        get => _placement.Position;
        set => SetLocation(value);
    }

    /// <summary>Always 0: an ability has no direction.</summary>
    public int Orientation
    {
        get => 0;
        set { }
    }

    /// <summary>Lets the player choose a place for the ability; one that needs no place is used at once.</summary>
    /// <param name="onResult">Called with whether the ability had an effect; not called when the player cancels.</param>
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
                // On a slope, the shortened way would end above the ground or below it.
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

    /// <summary>Keeps the place within reach while the squad walks on.</summary>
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
        // The listener may begin to place the next ability.
        Cancel();
        if (chosen.Ability is { } ability)
            chosen.OnResult!(ability.InvokeAbility(chosen.World!, chosen.Source, chosen.Position));
        return true;
    }
}
