using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>
/// A page that presents something new: its model turns towards the player, with its name and values. The game nearly stands still
/// meanwhile, and the music is silent.
/// </summary>
public sealed partial class UIItemReveal : UIPageAnimated, IGUIRequire3D
{
    private const float SlowMotion = 0.1f;
    private const float SlowMotionFade = 0.5f;
    private const float MusicFade = 0.5f;

    private static readonly AudioManagerKv.VolumeModifier MusicVolume = new(0, 0);

    /// <summary>Seconds in which clicks are ignored, because they may have been meant for what was there before.</summary>
    public float MinDuration = 3;

    /// <summary>Seconds until the page closes by itself.</summary>
    public float MaxDuration = 8;

    /// <summary>The texts "Name", "Description", "Action" and, for turrets, "Income".</summary>
    public DynamicText DynamicText = new();

    /// <summary>The place where the model stands.</summary>
    public Transform? Pivot;

    /// <summary>The prompt that a click closes the page, shown once that is so.</summary>
    public Graphic? Prompt;

    public BusyReference? Busy;
    public AudioClipBundle? BeginSound;

    /// <summary>The panel with the name. Like the one with the values, it opens from its middle.</summary>
    public RectTransform? RT_NamePanel;
    public RectTransform? RT_StatsPanel;

    private readonly Dictionary<ShootEffect, ShootEffect> _shootEffectInstances = new(ReferenceEqualityComparer.Instance);
    private Busy _busy;
    private TimeScaleManager.Reference _timeScale;
    private bool _isSilent;

    public object? Object { get; private set; }

    public void InitialiseAndShow(object? item)
    {
        Object = item;
        ClearModel();
        // When the page is still open, the time of the new item starts now.
        if (IsActive)
            Activate();
        else
            NavigateToSelf();
        var data = UIToolTip.GetToolTipData(item);
        DynamicText.SetDynamic("Name", data.Name ?? "");
        DynamicText.SetDynamic("Description", data.Description ?? "");
        var turret = item as ETurret;
        DynamicText.GetDynamic("Income").SetEnabledGO(turret?.Type is not null);
        if (turret?.Type is not null)
            DynamicText.SetDynamic("Income", ComputeIncome(turret));
        DynamicText.SetDynamic("Action", item is ETurret or StoreItem ? "Unlocked" : "Found");
        DynamicText.Push();
        if (item is Component component)
            ShowModel(component);
    }

    /// <summary>Called when the player clicks anywhere on the page.</summary>
    public void Tapped()
    {
        if (IsActive && (TimeSinceActivation >= MinDuration || Game.IsDebugMode))
            NavigateAway();
    }

    public override bool SendBack()
    {
        Tapped();
        return true;
    }

    public override void Activate()
    {
        if (Busy is not null && !_busy.IsValid)
            _busy = Busy.CreateBusy();
        if (!_timeScale.IsValid && Game.Instance is { Play.TimeScale: { } time })
            _timeScale = time.BeginTimeModifier(SlowMotion, float.MaxValue, SlowMotionFade, SlowMotionFade);
        base.Activate();
        BeginSound.PlayOrNull();
        Silence(true);
    }

    public override void Deactivate()
    {
        LetGo();
        base.Deactivate();
    }

    protected override void OnFrame()
    {
        if (IsActive && TimeSinceActivation > MaxDuration)
        {
            NavigateAway();
            UIPlay.Instance?.PlayDispatcher?.NotifyBoxClosed(this);
        }
        Prompt?.SceneObject.Active = TimeSinceActivation >= MinDuration;
        LetShoot();
    }

    protected override void OnDisable()
    {
        LetGo();
        _busy.Dispose();
        ClearModel();
    }

    private static ResourceSet ComputeIncome(ETurret turret)
    {
        var income = turret.GetLevelConfiguration().GetIncomePerMinute();
        if ((turret.Play ?? Game.Instance?.Play) is { } play)
            return play.ModifyIncome(income, enableJitter: false, turret.Segment);
        Log.Error("Unable to modify income amount");
        return income;
    }

    /// <summary>Lets the game run at its normal speed again, with music.</summary>
    private void LetGo()
    {
        if (_timeScale.IsValid)
            _timeScale.End(0);
        _timeScale = TimeScaleManager.Reference.None;
        Silence(false);
    }

    private void Silence(bool enable)
    {
        if (_isSilent == enable || AudioManagerKv.Instance is not { } audio || !audio.IsAlive())
            return;
        _isSilent = enable;
        audio.RegisterMusicVolumeModifier(MusicVolume, enable, enable ? -1 : MusicFade);
    }
}
