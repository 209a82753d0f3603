using System.Threading.Tasks;
using Kelmora.Engine.Devices;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Store;
using Kelmora.Terrain;

namespace Kelmora.Units;

// What happens between the player, the vehicle and the bank when somebody wants to get in.
public sealed partial class EVehicle
{
    /// <summary>With less charge nobody gets in.</summary>
    private const int LeastCharge = 10;

    private const float DoorReach = 1;
    private const float ElbowRoom = 0.8f;

    // Beside the seats first, then behind them, at the tail and before the bonnet.
    private static readonly Vector2[] Doors = [new(-2, 0.6f), new(2, 0.6f), new(-2, -1), new(2, -1), new(0, -4), new(0, 4)];

    internal static string HowToDrive => $"{Wheel} the car. Up is up the screen. Exit lets you out.";
    private static string Wheel => InputState.Device.HasTouched ? "The left stick drives" : $"{InputState.LetterCross} or the arrow keys drive";

    /// <summary>Some are found broken.</summary>
    public bool IsRepairedAtFirst = true;

    private bool _isUnlocked;
    private bool _isRepaired = true;

    /// <summary>Asks the player to pay for it, once.</summary>
    public async ValueTask BeginUnlock() =>
        _isUnlocked |= await Offer("Unlock Vehicle", UnlockCost,
            $"This vehicle has been unlocked! Click it to {(_isRepaired ? "get in" : "have it repaired")}.", () => _isUnlocked);

    /// <inheritdoc cref="BeginUnlock"/>
    public async ValueTask BeginRepair()
    {
        _isRepaired |= await Offer("Repair Vehicle", RepairCost, "This vehicle is now repaired! Click it to get in.", () => _isRepaired);
        ShowBody();
    }

    private void ShowBody()
    {
        Whole?.Active = _isRepaired;
        Wreck?.Active = !_isRepaired;
    }

    /// <summary>Somebody gets in or out. What has to be paid or waited for first, the player hears once.</summary>
    public void RegisterInteraction(MonoEntity source, TaskInteract task, bool enable)
    {
        Func<ValueTask>? ask = !_isUnlocked ? BeginUnlock : !_isRepaired ? BeginRepair : _charge < LeastCharge ? TellChargeTime : null;
        if (!enable || ask is null)
            SetAboard(source, enable);
        else if (!task.IsSustained)
            Game.Instance?.PlayUI?.ShowThere(source, task, ask).Forget();
    }

    private void SetAboard(MonoEntity source, bool enable)
    {
        if (source is not ESoldier soldier || _passengers.Contains(soldier) == enable)
            return;
        soldier.SetContainer(enable ? this : Container);
        if (enable)
            return;
        soldier.Transform.Rotation = Turn.Look(Heading);
        PutBeside(soldier);
    }

    /// <summary>Puts somebody at the first door where nobody stands, and from where one can walk away on all sides; else where there is room at all.</summary>
    private void PutBeside(ESoldier soldier)
    {
        if (World is not { Navigation: { } ground } world)
            return;
        foreach (var width in (ReadOnlySpan<NavAgent>)[Body, NavAgent.Human])
            foreach (var door in Doors)
                if (ground.Sample(Transform.PointToWorld(new(door.X, 0, door.Y)), DoorReach, width, out var place)
                    && !GetIsInside(place) && !IsTaken(place, soldier)
                    // Nobody gets out through a wall.
                    && !ground.Raycast(Position, place, NavAgent.Human, out _, out _))
                {
                    soldier.WarpToPosition(place);
                    return;
                }

        bool IsTaken(Vector3 place, ESoldier self)
        {
            foreach (var other in world.Squad?.Soldiers ?? [])
                if (!ReferenceEquals(other, self) && Ground.DistanceSqr(other.Position, place) < ElbowRoom * ElbowRoom)
                    return true;
            return false;
        }
    }

    private bool GetIsInside(Vector3 place)
    {
        var local = Transform.PointToLocal(place);
        return MathF.Abs(local.X) < HalfWidth && MathF.Abs(local.Z) < HalfLength;
    }

    private async ValueTask TellChargeTime()
    {
        var minutes = (byte.MaxValue - _charge) / ChargeRateMin / 60;
        var text = minutes <= 1 ? "Recharge in < 1 minute" : $"Recharge complete in {MathF.Round(minutes)} minutes";
        var wait = MathF.Ceiling((LeastCharge - _charge) / ChargeRateMin);
        if (await RequireHud() is { } hud)
            await hud.Tell("No Charge", $"{text}. You can get in again in {wait} s.");
    }

    /// <summary>True when the player agreed and paid.</summary>
    /// <param name="isDone">Somebody else may have paid while the question was open.</param>
    private async ValueTask<bool> Offer(string title, ResourceSet cost, string success, Func<bool> isDone)
    {
        if (await RequireHud() is not { DLG_ConfirmRef: { } reference } hud || await reference is not { } box)
            return false;
        if (!await box.Begin(title,
            $"This requires {cost}. {(_isUnlocked || _isRepaired ? $"{Wheel} it." : $"It is broken, and its repair takes {RepairCost} more.")}", "Accept")
            || !this.IsAlive() || isDone())
            return false;
        if (Play?.Consume(cost) != true)
        {
            hud.ShowMessage("Unaffordable", $"You require more prestige. That is the club's word for coins: this takes {cost}.");
            return false;
        }
        AudioManager.Instance?.PlayResultSound(true);
        hud.ShowMessage("Unlocked!", success);
        return true;
    }

    /// <summary>The first one got in, or the last one out.</summary>
    private async ValueTask RegisterActive(bool enable)
    {
        // Nobody waits for the interface to get going.
        Enabled = true;
        UpdateEngineState();
        var hud = await RequireHud();
        if (!this.IsAlive() || HasPassengers != enable || Play is not { } play)
            return;
        var order = hud?.RegisterVehicle(this, enable);
        SetTask(enable ? order : null);
        play.FollowSquad(warp: !enable);
        Step(default);
    }

    private static async ValueTask<UIPlay?> RequireHud()
    {
        if (Game.Instance is not { PlayUIRef: { } reference })
            return null;
        var hud = await reference;
        return hud.IsAlive() ? hud : null;
    }
}
