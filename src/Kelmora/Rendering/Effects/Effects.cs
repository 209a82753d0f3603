using Kelmora.Engine.Graphics;
using Kelmora.Engine.Particles;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Rendering;

/// <summary>
/// The visual effects of a world: pools of particle systems, and the renderers for trails, splats, numbers and health bars.
/// </summary>
public sealed partial class Effects : Component
{
    public IEffectsPropertySetter? PropertySetter;
    public ParticleSystem? SpawnEffectTemplate;

    /// <summary>The particles when an entity is sold or broken.</summary>
    public ParticleSystem? ExplosionEffectTemplate;

    public AudioClipBundle? Sound_Break;

    public BulletsMesh? BulletsMesh;
    public SplatsMesh? SplatsMesh;
    public NumberDisplayPool? NumberDisplayPool;
    public HealthbarMesh? HealthBars;
    public PathDisplay? PathDisplay;
    public ResourceZoomer? ResourceZoomer;

    private static readonly PropertyId PlayerColors = "PlayerColors";

    private GraphicsBuffer? _playerColorBuffer;

    public void Initialise(IEffectsPropertySetter? propertySetter = null)
    {
        PropertySetter = propertySetter;
        UpdateGlobalData();
    }

    /// <summary>Sets the colours of the players for all shaders.</summary>
    public void UpdateGlobalData()
    {
        _playerColorBuffer?.Destroy();
        _playerColorBuffer = new GraphicsBuffer(3, 4, name: "PlayerColors");
        _playerColorBuffer.SetData<Color32>([new(255, 235, 4), new(0, 0, 255), new(255, 0, 0)]);
        ShaderGlobals.SetBuffer(PlayerColors, _playerColorBuffer);
    }

    /// <summary>
    /// Shows a floating amount of money, in the colour of its currency. Not during a cinematic, or while the player watches a
    /// boss.
    /// </summary>
    public void CreateIncomeDisplay(Vector3 position, ResourceSet income)
    {
        if (NumberDisplayPool.IsAlive() && CinematicManager.Instance is not { IsCinematicActive: true }
            && UIPlay.Instance is not { IsWatchingBeast: true })
            NumberDisplayPool.Allocate().Begin(position, income.Amount, income.Currency?.Normal.Color ?? Color.White, null);
    }

    protected override void OnAfterFrame()
    {
        EmitFromPoints();
        ReturnDueInstances();
        ParkFadedInstances();
    }

    protected override void OnDestroy()
    {
        _playerColorBuffer?.Destroy();
        _playerColorBuffer = null;
    }
}
