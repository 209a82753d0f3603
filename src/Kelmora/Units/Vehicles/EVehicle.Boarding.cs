using System.Threading.Tasks;
using Kelmora.Engine.Devices;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Store;
using Kelmora.Terrain;

namespace Kelmora.Units;

// How soldiers get into a vehicle and out of it, and what the player has to pay or wait for first.
public sealed partial class EVehicle
{
    /// <summary>The least charge with which a soldier can get in.</summary>
    private const int LeastCharge = 10;

    private const float DoorReach = 1;
    private const float ElbowRoom = 0.8f;

    // Where passengers get out, in this order: beside the seats, behind them, at the tail and before the bonnet.
    private static readonly Vector2[] Doors = [new(-2, 0.6f), new(2, 0.6f), new(-2, -1), new(2, -1), new(0, -4), new(0, 4)];

    internal static string HowToDrive => $"{Wheel} the car. Up is up the screen. Exit lets you out.";
    private static string Wheel => InputState.Device.HasTouched ? "The left stick drives" : $"{InputState.LetterCross} or the arrow keys drive";

    /// <summary>False for a vehicle that the player finds broken.</summary>
    public bool IsRepairedAtFirst = true;

    private bool _isUnlocked;
    private bool _isRepaired = true;

    /// <summary>Asks the player to pay for unlocking the vehicle, unless it is unlocked.</summary>
    public async ValueTask BeginUnlock() =>
        _isUnlocked |= await Offer("Unlock Vehicle", UnlockCost,
            $"This vehicle has been unlocked! Click it to {(_isRepaired ? "get in" : "have it repaired")}.", () => _isUnlocked);

    /// <summary>Asks the player to pay for the repair of the vehicle, unless it is repaired.</summary>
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

    /// <summary>
    /// Lets a unit get in or out. If the vehicle has to be paid for or charged first, the player is told that once instead.
    /// </summary>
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

    /// <summary>
    /// Puts a soldier at the first free door from where he can walk away on all sides, or else at the first free one with any room.
    /// </summary>
    private void PutBeside(ESoldier soldier)
    {
        if (World is not { Navigation: { } ground } world)
            return;
        foreach (var width in (ReadOnlySpan<NavAgent>)[Body, NavAgent.Human])
            foreach (var door in Doors)
                if (ground.Sample(Transform.PointToWorld(new(door.X, 0, door.Y)), DoorReach, width, out var place)
                    && !GetIsInside(place) && !IsTaken(place, soldier)
                    // A soldier does not get out through a wall.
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

    /// <summary>Offers something for money. True when the player agreed and paid.</summary>
    /// <param name="isDone">Tells whether it was paid for elsewhere while the question was open.</param>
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

    /// <summary>Called when the first passenger got in, or the last one got out.</summary>
    private async ValueTask RegisterActive(bool enable)
    {
        // The engine starts at once, without waiting for the interface to load.
        Enabled = true;
        UpdateEngineState();
        var hud = await RequireHud();
        if (!this.IsAlive() || HasPassengers != enable || Play is not { } play)
            return;
        var order = hud?.RegisterVehicle(this, enable);
        SetTask(enable ? order : null);
        // The view glides to the car as it does when the player takes the stick.
        _velocityInput.Set(false);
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
