using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Missions;
using Kelmora.ScriptingV2;
using Kelmora.Store;
using Kelmora.Terrain;
using Kelmora.Units;

namespace Kelmora;

/// <summary>
/// The game in progress: its clock, money and world. In every frame it simulates the world from the game clock to the
/// current time, however long ago the last step was.
/// </summary>
[FrameOrder(FrameOrders.Play)]
public sealed partial class Play : Component, IStoreBridge, IValueContainer, ISerializable
{
    public const uint SerialVersion = 7;

    /// <summary>The date from which all world times are counted.</summary>
    public static readonly DateTime Epoch = new(2000, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public CameraGame? Camera;
    public World? World;
    public ResourceItemBase[] Resources = [];
    public ESoldier[] Soldiers = [];
    public BuildingCollection? AllStructures;
    public BuildingFilter? TurretTypes;
    public BuildingFilter? BuildingTypes;
    public BuildingFilter? BuildingTypes_Others;
    public PlayConfiguration Configuration;
    public PlacementManager? PlacementManager;
    public AbilityManager? AbilityManager;
    public PlayRegistry? PlayRegistry;
    public DialogueManager? DialogueManager;
    public TimeScaleManager? TimeScale;
    public TurretFuse? TurretFuse;
    public Currency? StandardResource;
    public Currency? PremiumResource;
    public CrossSceneReference<DLG_IdleIncome>? IdleIncomeDlg;
    public StoreContext_Play? Store_Play;
    public StoreContext_Inventory? Store_Inventory;

    [NotAuthored] public GameActionData GameActions;

    /// <summary>
    /// The date and time up to which the world has been simulated; default until a game is loaded or begun.
    /// </summary>
    [NotAuthored] public DateTime CurrentTime;

    /// <summary>The save version in which this game was begun.</summary>
    [NotAuthored] public uint InitialVersion;

    /// <summary>The id that all saves of this game share; null until the first save.</summary>
    [NotAuthored] public string? SaveChannel;

    /// <summary>Counts the actions of the player.</summary>
    public struct GameActionData
    {
        public int GameActionCount;
        public int BaseActionCount;
    }

    /// <summary>What the bases earned when the player was last away; null before the first absence.</summary>
    public IdleIncomeSet? IdleIncome { get; private set; }

    /// <summary>Called in every frame after the step of the world.</summary>
    public Updatables OnUpdate { get; } = new();

    /// <summary>Called in every frame after all <c>OnFrame</c> callbacks.</summary>
    public Updatables OnLateUpdate { get; } = new();

    /// <summary>Called once, at the end of the current frame's updates.</summary>
    public Invokables Invokables { get; } = new();

    public Squad? Squad => World?.Squad;
    public HTerrainSystem? Terrain => World?.TerrainSystem;

    public void Initialise()
    {
        if (World is null)
            throw new InvalidOperationException("The game has no world.");
        World.Initialise(this);
        if (Camera is not null)
        {
            if (Camera is CameraGameLimitedMove limited && World.Squad is { Soldiers: [var first, ..] })
                limited.FocusItem = first.Transform;
            CameraManager.PushCamera(Camera.Camera);
            FollowSquad(warp: true);
        }
        DialogueManager?.Initialise(World);
        Store_Play?.Bind(this);
        if (Store_Inventory is not null)
        {
            Store_Inventory.Bind(this);
            Store_Inventory.OnPurchase += Store_Inventory_OnPurchase;
        }
    }

    public void BeginFreshGame()
    {
        foreach (var resource in Resources)
            resource.ResetAmount();
        CurrentTime = Clock.UtcNow;
        _loadState.Set(LoadStates.Loaded);
        DialogueManager?.Initialise(World!);
        SaveChannel = null;
        InitialVersion = SerialVersion;
    }

    /// <summary>
    /// Called when the save was read or a new game was begun. Starts the missions, and simulates the time in
    /// which the player was away.
    /// </summary>
    public void EndLoad()
    {
        try
        {
            World!.FinishInitialize();
            StepTo(Clock.UtcNow);
        }
        finally
        {
            RegisterLoad(false);
        }
        DialogueManager?.Initialise(World);
    }

    public void BeginUnload()
    {
        _loadState.Set(LoadStates.None);
        World?.BeginUnload();
    }

    /// <summary>Sets the game clock back, so that the next step simulates this time once more.</summary>
    public void RewindSimTime(TimeSpan span) => CurrentTime -= span;

    public bool GetIsViewingWorld() =>
        AudioManagerKv.Instance is not { NoCameraSnapshot: { } silent } audio || !ReferenceEquals(audio.GetTopSnapshot(), silent);

    public CameraShake? GetCameraShake() => CameraManagerZombies.Instance is CameraManagerZombies manager ? manager.CameraShake : null;

    EvalVariable IValueContainer.GetValue(ref TextParser name) => name.Match("StaticIncomeStd") ? 0 : default;

    protected override void OnFrame()
    {
        // An error here must not stop the game clock.
        try
        {
            ChooseMusic();
            World?.PreStep();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        if (IsLoaded)
            StepTo(Clock.UtcNow);
        OnUpdate.Invoke();
        Invokables.InvokeSet();
    }

    protected override void OnAfterFrame()
    {
        World?.PostStep();
        OnLateUpdate.Invoke();
    }

    private void Store_Inventory_OnPurchase(StoreContext context, StoreItem item)
    {
        if (item is EI_PassiveUpgrade upgrade && Squad is { Soldiers: [var hero, ..] })
            upgrade.SetLevelOnSoldier(hero, context.GetPurchase(item).TiersPurchased);
    }
}
