using Kelmora.Engine.Graphics;
using Kelmora.Engine.Particles;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Rendering;

/// <summary>
/// Whatever flashes, bursts and floats in one world: particles from pools, and the renderers that draw many trails,
/// splats, numbers and bars at once.
/// </summary>
public sealed partial class Effects : Component
{
    public IEffectsPropertySetter? PropertySetter;
    public ParticleSystem? SpawnEffectTemplate;

    /// <summary>Whatever is sold or broken goes with this.</summary>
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

    /// <summary>Hands the colours of the players to every shader.</summary>
    public void UpdateGlobalData()
    {
        _playerColorBuffer?.Destroy();
        _playerColorBuffer = new GraphicsBuffer(3, 4, name: "PlayerColors");
        _playerColorBuffer.SetData<Color32>([new(255, 235, 4), new(0, 0, 255), new(255, 0, 0)]);
        ShaderGlobals.SetBuffer(PlayerColors, _playerColorBuffer);
    }

    /// <summary>A floating amount of money, in the currency's colour. It hides neither a story nor the beast that the player watches.</summary>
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
