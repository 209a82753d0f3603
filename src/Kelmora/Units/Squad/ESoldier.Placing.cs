using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Terrain;

namespace Kelmora.Units;

// Where a soldier belongs: his container, his base, his slot, and the systems that have to know of him.
public sealed partial class ESoldier
{
    private const int PlayerTeam = 0;
    private const int SightRange = 18;
    private const int EyeHeight = 2;

    private static readonly string[] Tags = ["Soldier"];

    private TimedEvent<BaseSegment> _segment;
    private TimedEvent<ESlotBase> _boundSlot;

    /// <summary>The base in which the soldier stood in the last frame; null outside.</summary>
    public BaseSegment? StandingInSegment => _segment.Value.IsAlive() ? _segment.Value : null;

    /// <summary>The slot at which the soldier works; null for none.</summary>
    public ESlotBase? BoundSlot => _boundSlot.Value;

    public override void SetContainer(IEntityContainer? container)
    {
        base.SetContainer(container);
        if (container is not null)
            Squad = Play?.Squad;
        UpdateVisibility();
        SetNPCContainer(Units.NPCContainer.GetNPCContainer(container));
    }

    public override void RegisterSelf(bool enable)
    {
        base.RegisterSelf(enable);
        World?.LOSSystem?.RegisterAgent(InstanceId, GetSight(), enable);
        UpdateZombieTarget();
        World?.VariablesSystem?.RegisterTags(this, Tags, enable, deregisterIfEmpty: true);
        if (enable)
            EquipWeapon(Weapon).Forget();
        CameraManagerZombies.Instance?.RegisterOnUpdate(this, enable);
    }

    public void BindToSlot(ESlotBase? slot)
    {
        if (ReferenceEquals(slot, BoundSlot))
            return;
        if (BoundSlot.IsAlive())
            BoundSlot.RegisterItem(this, false);
        _boundSlot.Set(slot);
        if (slot is not null && !slot.RegisterItem(this, true))
            _boundSlot.Set(null);
    }

    private LOSSystem.Agent GetSight() => new(new(
        LOSSystem.WorldToLos(new(Position.X, Position.Z)), LOSSystem.WorldToLosRange(SightRange), 0, (byte)LOSSystem.WorldToLosAltitude(EyeHeight)),
        PlayerTeam);

    private void UpdateContainingSegment()
    {
        var segment = World!.GetBaseSegment(Position);
        if (ReferenceEquals(segment, _segment.Value))
            return;
        StandingInSegment?.RegisterOnModeChanged(Segment_OnStateChanged, false);
        _segment.Set(segment);
        segment?.RegisterOnModeChanged(Segment_OnStateChanged, true);
        var container = segment?.NPCContainer is IEntityContainer people && people.IsAlive() ? people : World;
        // A soldier who drives through a base stays in his vehicle.
        if (Container is not EVehicle && !ReferenceEquals(container, Container))
            SetContainer(container);
    }

    private void Segment_OnStateChanged(BaseSegment segment, BaseSegment.Modes old, BaseSegment.Modes mode)
    {
        var isPowered = BaseSegment.GetIsPowered(mode);
        if (isPowered == BaseSegment.GetIsPowered(old))
            return;
        segment.RegisterStationed(this, isPowered);
        if (isPowered)
            ShowPoweredBase(segment).Forget();
    }

    /// <summary>Shows the player a base that lights up around the soldier.</summary>
    private static async ValueTask ShowPoweredBase(BaseSegment segment)
    {
        var isNew = segment.TimeSinceMode <= Clock.FrameTime;
        if (Game.Instance is not { PlayUIRef: { } reference })
            return;
        var hud = await reference;
        if (!hud.IsAlive() || !segment.IsAlive())
            return;
        if (hud.ActiveSegment is null)
            hud.RegisterActiveSegment(segment, true);
        if (isNew)
            segment.Run(ShowOnceHandIsFree(hud, segment));
    }

    /// <summary>
    /// Shows a base once the player has finished reading, dragging or fusing, unless he has turned to something else meanwhile.
    /// </summary>
    private static IEnumerator<Wait> ShowOnceHandIsFree(UIPlay hud, BaseSegment segment)
    {
        var seen = hud.GetActiveComponent();
        while (hud.IsAlive() && (hud.IsCovered || hud.GameDispatcher?.EntityDrag is { Instances.Count: > 0 } || hud.Play?.TurretFuse?.GetHasActive() == true))
            yield return Wait.Frame;
        if (hud.IsAlive() && ReferenceEquals(hud.GetActiveComponent(), seen))
            hud.LeadTo(segment);
    }
}
