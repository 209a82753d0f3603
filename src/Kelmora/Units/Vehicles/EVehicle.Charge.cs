using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Rendering;

namespace Kelmora.Units;

// Sitting in a vehicle uses up its charge, standing empty refills it.
public sealed partial class EVehicle : UIToolTip.IToolTipTarget
{
    public const float DischargeRateMin = 1;
    public const float DischargeRateMax = 0.1f;
    public const float ChargeRateMin = 0.2f;
    public const float ChargeRateMax = 0.2f;

    /// <summary>The charge from which on a vehicle counts as ready.</summary>
    private const int ReadyCharge = 200;

    private const string ReadyIcon = "Notify";

    private static readonly Vector3 BarOffset = new(0, 3, 0);

    private byte _capacity;
    private byte _charge = byte.MaxValue;
    private double _stepped;
    private InstancedBatch<HealthbarMesh.Instance>.Reference _chargeBar;
    private UIEntityIconItem? _notifyIcon;

    /// <summary>The charge, from 0 to 1.</summary>
    public float Charge => _charge / (float)byte.MaxValue;

    /// <summary>How long soldiers can sit in the vehicle, driving or not, until it is empty.</summary>
    public TimeSpan ChargeTime => TimeSpan.FromSeconds(_charge / DischargeRate);

    private float DischargeRate => float.Lerp(DischargeRateMin, DischargeRateMax, _capacity / (float)byte.MaxValue);

    /// <summary>The tip of the icon that marks a charged vehicle.</summary>
    public UIToolTip.ToolTipData GetToolTipData() => new(Name, "Charged, and ready to go.");

    int IEntityHitPoints.HitPoints => _charge;
    int IEntityHitPoints.MaxHitPoints => byte.MaxValue;

    public void Step(in WorldTime time)
    {
        // The vehicle loses no charge while the player is away from the squad.
        var isResting = time.IsBackground || Game.Instance?.PlayUI is { IsAwayFromSquad: true };
        var rate = !HasPassengers ? float.Lerp(ChargeRateMin, ChargeRateMax, _capacity / (float)byte.MaxValue) : isResting ? 0 : -DischargeRate;
        // On a slow machine the world moves more slowly than the clock, so the charge must not be used up at the clock's pace.
        var seconds = rate < 0 ? MathF.Min(time.DeltaTime, (float)(Clock.Now - _stepped)) : time.DeltaTime;
        _stepped = Clock.Now;
        // The fraction is rounded up or down by chance, so that small amounts add up in the long run.
        var change = rate * seconds;
        if (change != 0)
            _charge = (byte)Math.Clamp(MathF.Floor(_charge + change + Chance.Float()), 0, byte.MaxValue);
        if (HasPassengers && _charge == 0)
            EjectParticipants();
        ShowCharge();
    }

    /// <summary>Shows over an empty vehicle in view how it charges: a bar, and then an icon.</summary>
    private void ShowCharge()
    {
        var isShown = !HasPassengers && IsActivated
            && CameraManagerZombies.Instance is CameraManagerZombies cameras && cameras.Frustum.GetIsVisible(Position);
        var isReady = _charge >= ReadyCharge;
        if (isShown && !isReady)
        {
            if (!_chargeBar.IsValid && World?.Effects?.HealthBars is { } bars)
                _chargeBar = bars.CreateInstance(this);
            if (_chargeBar.IsValid)
                _chargeBar.Position = Position + BarOffset;
        }
        else
        {
            _chargeBar.Dispose();
        }

        if (Game.Instance?.PlayUIRef?.Instance?.EntityIcons?.GetObjectNoLoad() is not { } icons)
            return;
        if (isShown && isReady)
        {
            _notifyIcon ??= icons.RequireEntitySprite(this, ReadyIcon);
        }
        else if (_notifyIcon is not null)
        {
            icons.RemoveEntitySprite(ref _notifyIcon);
        }
    }
}
