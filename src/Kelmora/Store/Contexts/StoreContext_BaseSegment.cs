/*
 * Turns what one base has bought or been given into a single state of factors, rates and limits.
 * Initialise ties the store to its segment; Apply rebuilds the state from the purchases, then the
 * timed bonuses, then the permanent income level, with ApplyCommand writing the fields.
 * InvokeCommand handles effects that happen once, such as a new turret. While automatic fusion, a
 * timed bonus or a waiting turret needs it, UpdateRequireUpdate keeps the store registered with
 * the world, and Step does that work. The card texts are read from the same state.
 */
using System.Globalization;
using Kelmora.Bases;
using Kelmora.Gui;
using static Kelmora.Store.Modification;

namespace Kelmora.Store;

/// <summary>The upgrades and bonuses of one base. Some of them only last for a limited time.</summary>
public sealed partial class StoreContext_BaseSegment : StoreContext<StoreContext_BaseSegment.StateData>,
    IStoreContextStringify, IStoreContextFilter, ISystemUpdatable
{
    /// <summary>
    /// Each permanent level adds this to the income factor, so 3 levels add 0.15.
    /// </summary>
    private const float FactorPerBonusLevel = 0.05f;

    /// <summary>
    /// Apply reads this, so a change reaches the income only when the state is calculated again.
    /// Serialize saves it apart from the purchases.
    /// </summary>
    public BaseLevelUpgrades BaseUpgrades;

    /// <summary>
    /// Mirrors whether the world has this store registered, so that it is added and removed once
    /// per change.
    /// </summary>
    private bool _isRegistered;

    /// <summary>The combined effect of all purchases.</summary>
    public record struct StateData()
    {
        public float StandardIncomeFactor = 1;

        /// <summary>The longest absence of the player for which the base still earns, in minutes.</summary>
        public float IdleIncomeDurationMin;

        public float TurretCostFactor = 1;
        public float TurretDamageFactor = 1;
        public float HealIntervalFactor = 1;
        public float MoveSpeedFactor = 1;
        public float CritDamageChance;

        /// <summary>The number of automatic fusions per second.</summary>
        public float AutoFuseRate;

        public float CrateSpawnRateFactor = 1;
        /// <summary>
        /// Both quality limits count from zero; the card texts add 1.
        /// </summary>
        public int CrateSpawnQualityMin;
        public int CrateSpawnQualityMax;

        /// <summary>
        /// It has to be new() and not default, which would skip the field initialisers and leave
        /// the factors at 0.
        /// </summary>
        public static StateData Identity => new();
    }

    /// <summary>Permanent upgrades of the base, which don't depend on its purchases.</summary>
    public record struct BaseLevelUpgrades(int IncomeBonusLevel);

    /// <summary>
    /// Null until Initialise has run, so the methods here check it before they reach for the world.
    /// </summary>
    public BaseSegment? Segment { get; private set; }

    /// <summary>
    /// Work that arose before the segment was known is registered here, since UpdateRequireUpdate
    /// does nothing without a world.
    /// </summary>
    public void Initialise(BaseSegment segment)
    {
        Segment = segment;
        UpdateRequireUpdate();
    }

    /// <summary>The state, for modifications that change it while it is calculated.</summary>
    public ref StateData GetMutatableState() => ref state;

    /// <summary>
    /// How much this many bonus levels would add to the income per minute of everything that stands in the base now.
    /// </summary>
    public double EstimateLastingWages(int levels)
    {
        var wages = 0d;
        foreach (var structure in Segment?.Structures ?? [])
            if (structure is IEntityIncome earning && earning.GetIncomePerMinute() is { Currency: { } currency } income
                && currency.Flags.HasFlag(Currency.CurrencyFlags.Standard))
                wages += income.Amount;
        // The amounts are taken to contain the present factor already, so dividing by it gives the
        // basic income, of which each level adds 5%. With 240 per minute at a factor of 1.2, two
        // levels add 240 * 2 * 0.05 / 1.2 = 20.
        return Math.Round(wages * levels * FactorPerBonusLevel / state.StandardIncomeFactor);
    }

    /// <summary>Registers the store for the steps of the world, but only while there is something to do.</summary>
    public void UpdateRequireUpdate()
    {
        // These three kinds of work need steps. Code that changes one of them has to lead here,
        // either directly or by marking the state dirty so that Apply runs.
        var isRequired = state.AutoFuseRate > 0 || _timedPurchases.Count > 0 || _awaited.Count > 0;
        // Without a world the flag keeps its old value, so that a later call tries again.
        if (isRequired == _isRegistered || Segment?.World is not { } world)
            return;
        _isRegistered = isRequired;
        world.RegisterUpdatable(this, isRequired);
    }

    public void Step(in WorldTime time)
    {
        // In background time turrets still arrive and bonuses still run out, but nothing is fused.
        if (!time.IsBackground)
            AutoFuse();
        BringAwaited();
        // When a bonus runs out, this marks the state dirty. Apply then leaves out its effect and
        // ends the registration if no other work remains.
        CountDown(time.Delta);
    }

    public override bool ApplyCommand(in CommandData command, ref CommandContext context)
    {
        switch (command.Field)
        {
            // Both names change the income of this base alone; in StoreContext_Play,
            // "StandardFactor" changes a factor of the whole game.
            case "StandardIncomeFactor" or "StandardFactor": Modification.ApplyCommand(ref state.StandardIncomeFactor, command, ref context); return true;
            case "IdleIncomeDurationMin": Modification.ApplyCommand(ref state.IdleIncomeDurationMin, command, ref context); return true;
            case "TurretCostFactor": Modification.ApplyCommand(ref state.TurretCostFactor, command, ref context); return true;
            case "TurretDamageFactor": Modification.ApplyCommand(ref state.TurretDamageFactor, command, ref context); return true;
            case "HealInterval": Modification.ApplyCommand(ref state.HealIntervalFactor, command, ref context); return true;
            case "MoveSpeedFactor": Modification.ApplyCommand(ref state.MoveSpeedFactor, command, ref context); return true;
            case "CritDamageChance": Modification.ApplyCommand(ref state.CritDamageChance, command, ref context); return true;
            case "AutoFuseRate": Modification.ApplyCommand(ref state.AutoFuseRate, command, ref context); return true;
            case "CrateSpawnRateFactor": Modification.ApplyCommand(ref state.CrateSpawnRateFactor, command, ref context); return true;
            case "CrateSpawnQualityMin": Modification.ApplyCommand(ref state.CrateSpawnQualityMin, command, ref context); return true;
            case "CrateSpawnQualityMax": Modification.ApplyCommand(ref state.CrateSpawnQualityMax, command, ref context); return true;
            default: return false;
        }
    }

    /// <summary>
    /// Runs "SpawnTurret=-2", which gives the base a turret, or "PermanentIncomeBonusLevel=1", which
    /// raises its income permanently.
    /// </summary>
    public override bool InvokeCommand(in CommandData command, ref CommandContext context)
    {
        // The value must be a whole number, with a sign if needed. This is tested before the
        // validation below, so a mere check also refuses a value that can't be read.
        if (command.Field is not ("SpawnTurret" or "PermanentIncomeBonusLevel")
            || !int.TryParse(command.Value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value))
            return false;
        // A check only asks whether the command is understood, so it must end before a turret is
        // spawned or a level is added.
        if (context.IsValidation)
            return true;
        if (command.Field == "SpawnTurret")
            SpawnTurret(value);
        else
            BaseUpgrades.IncomeBonusLevel += value;
        return true;
    }

    /// <summary>False for upgrades of crates, when no crates are delivered to the base.</summary>
    public bool GetIsItemValid(StoreItem item)
    {
        // Only the first override is looked at. An item without a modification there stays valid.
        if (Segment is { Configuration.HasCrateDelivery: true } || item.Configuration.Overrides is not [{ Data.Modification: { } modification }, ..])
            return true;
        // One crate command is enough to rule an item out, even if its other commands would have
        // an effect on the base.
        return !Array.Exists(modification.Commands,
            command => command.Field is "CrateSpawnRateFactor" or "CrateSpawnQualityMin" or "CrateSpawnQualityMax");
    }

    /// <summary>
    /// Returns null for a field that has no text here. The numbers come from the state as last
    /// calculated.
    /// </summary>
    public string? StringifyFieldValue(string field, out bool isBonus)
    {
        isBonus = false;
        switch (field)
        {
            case "AutoFuseRate":
                isBonus = state.AutoFuseRate > 0;
                // The rate is kept per second, so 0.1 is written as "6 per minute".
                return string.Create(CultureInfo.InvariantCulture, $"{state.AutoFuseRate * TimeSpan.SecondsPerMinute:0} per minute");
            case "IdleIncomeDurationMin":
                isBonus = state.IdleIncomeDurationMin > 0;
                return TextExt.StringifyTime(TimeSpan.FromMinutes(state.IdleIncomeDurationMin), TextExt.TimeFormat.TinyMinutesPlus);
            case "CrateSpawnQualityMin" or "CrateSpawnQualityMax":
                isBonus = state.CrateSpawnQualityMax + 1 > 0;
                // Levels start at 0 in the state and at 1 on the card: 0 and 2 give "1 - 3", while
                // 2 and 2 give "Level 3".
                return state.CrateSpawnQualityMin == state.CrateSpawnQualityMax
                    ? string.Create(CultureInfo.InvariantCulture, $"Level {state.CrateSpawnQualityMax + 1}")
                    : string.Create(CultureInfo.InvariantCulture, $"{state.CrateSpawnQualityMin + 1} - {state.CrateSpawnQualityMax + 1}");
            case "CritDamageChance": return StringifyPercent(state.CritDamageChance, out isBonus);
            // A factor rests at 1, which is taken off to show only the change: 1.25 becomes
            // "+25%". The crit chance above rests at 0 and is written as it is.
            case "StandardIncomeFactor": return StringifyPercent(state.StandardIncomeFactor - 1, out isBonus);
            case "TurretCostFactor": return StringifyPercent(state.TurretCostFactor - 1, out isBonus);
            case "TurretDamageFactor": return StringifyPercent(state.TurretDamageFactor - 1, out isBonus);
            case "HealIntervalFactor": return StringifyPercent(state.HealIntervalFactor - 1, out isBonus);
            case "MoveSpeedFactor": return StringifyPercent(state.MoveSpeedFactor - 1, out isBonus);
            case "CrateSpawnRateFactor": return StringifyPercent(state.CrateSpawnRateFactor - 1, out isBonus);
            default: return null;
        }
    }

    public static string StringifyPercent(float value, out bool isBonus) => StoreTexts.StringifyPercent(value, out isBonus);

    protected override void Apply()
    {
        base.Apply();
        // A bonus whose item wasn't found while loading has no effect here, though its time still
        // runs down.
        foreach (var purchase in _timedPurchases)
            if (purchase.Item is { } item)
                ApplyPurchase(item, 1);
        // Added after the commands, so that none of them multiplies it: 1.2 from purchases and 3
        // levels give 1.35.
        state.StandardIncomeFactor += BaseUpgrades.IncomeBonusLevel * FactorPerBonusLevel;
        // Must come after the calculation, because it reads the new AutoFuseRate.
        UpdateRequireUpdate();
    }

    protected override void OnDestroy()
    {
        // Otherwise the world would go on stepping a destroyed store.
        if (_isRegistered)
            Segment?.World?.RegisterUpdatable(this, false);
    }
}
