using Kelmora.Foundation;
using Kelmora.Missions;
using Kelmora.Store;

namespace Kelmora.Bases;

// Questions that other code asks about a base.
public sealed partial class BaseSegment
{
    private const string CrateKeyword = "Crate";
    private const float RestAfterFailure = 300;
    private const float RestAfterBattle = 120;
    private const double WorthOfLevel = 1.8;

    /// <summary>True while a wave that was called at this base is not over.</summary>
    public bool IsInBattle => BattleSystem.IsActive(World?.BattleSystem?.GetBattleResult(this) ?? default);

    /// <summary>True while the boss of the wave at this base is alive.</summary>
    public bool IsFacingBeast => IsInBattle && World?.BattleSystem?.GetBattleInstance(this)?.Boss is { IsDead: false } beast && beast.IsAlive();

    public bool IsAttackTaget => Configuration.IsZombieTarget && Mode != Modes.Disabled && Fences.Count + Structures.Count > 0;

    /// <summary>The values of the present level. A level beyond the last one uses the last.</summary>
    public BaseSegmentConfiguration? GetLevelConfiguration() =>
        Level < 0 || LevelConfigurations.Length == 0 ? null : LevelConfigurations[Math.Min(Level, LevelConfigurations.Length - 1)];

    public StoreContext? GetStore(Play.StoreTypes storeType) =>
        storeType == Play.StoreTypes.BaseSegment ? StoreContext : World?.Play?.GetStore(storeType);

    /// <summary>Finds a building by its name or its file id.</summary>
    public EBuilding? FindStructure(string name)
    {
        foreach (var structure in Structures)
            if (structure.Name == name || structure.FileId == name)
                return structure;
        return null;
    }

    /// <summary>The first slot that has a keyword, or in which a building with that keyword can be built.</summary>
    public ESlotBuilding? FindBuildingSlot(string keyword)
    {
        foreach (var slot in Slots)
            if (slot is ESlotBuilding found && found.HasOrContainsKeyword(keyword))
                return found;
        return null;
    }

    public ETurretMega? GetMegaTurret()
    {
        foreach (var structure in Structures)
            if (structure is ETurretMega mega)
                return mega;
        return null;
    }

    /// <summary>
    /// The highest global level of the turrets here; -1 without a turret, and the largest int for a mega turret with power.
    /// </summary>
    public int GetMaxTurretLevel(bool poweredOnly)
    {
        if (GetMegaTurret() is { IsPowered: true })
            return int.MaxValue;
        var level = -1;
        foreach (var structure in Structures)
            if (structure is ETurret turret && (!poweredOnly || turret.IsPowered))
                level = Math.Max(level, turret.GlobalLevel);
        return level;
    }

    public int GetTurretCount(int level, bool poweredOnly)
    {
        var count = 0;
        foreach (var structure in Structures)
            if (structure is ETurret turret && (!poweredOnly || turret.IsPowered) && (level < 0 || turret.GlobalLevel >= level))
                count++;
        return count;
    }

    /// <summary>The strength of all turrets with power, counted in turrets of the level that a wave requires.</summary>
    public double GetStrength(WaveConfiguration wave)
    {
        var strength = 0d;
        foreach (var structure in Structures)
            if (structure is ETurret { IsPowered: true } turret)
                strength += Math.Pow(WorthOfLevel, turret.GlobalLevel - wave.RequiredTurretLevel);
        return strength;
    }

    public bool GetAcceptsTurret(ETurret turret)
    {
        if (turret.Type is { Keywords: { } keywords })
            foreach (var keyword in keywords)
                if (TowerWhitelist.IndexOf(keyword) >= 0)
                    return true;
        return false;
    }

    /// <summary>The nearest free slot that accepts a copy of the template, at the base's level or at a given one.</summary>
    public ESlotBase? FindSlotFor(Vector3 position, MonoEntity slottable, int powerLevel = NoLevel) =>
        MonoEntityFilter.FindBest(Slots, EFactory.TurretSlotScore.Require(position, slottable, null, powerLevel));

    public ResourceSet GetIncomePerMinute()
    {
        var income = GetLevelConfiguration()?.PassiveIncomePerMinute ?? ResourceSet.None;
        foreach (var structure in Structures)
            if (structure is IEntityIncome earning)
                income += earning.GetIncomePerMinute();
        return income;
    }

    /// <summary>An income as it is paid in this base, with all factors.</summary>
    public ResourceSet ModifyIncome(ResourceSet income, bool enableJitter) => World?.Play?.ModifyIncome(income, enableJitter, this) ?? income;

    /// <summary>True when each open slot for crates is taken, at least one of them by a crate.</summary>
    public bool GetIsFullCrateDelivery()
    {
        if (!Configuration.HasCrateDelivery)
            return false;
        var crates = 0;
        foreach (var slot in Slots)
        {
            if (slot is not ESlotBuilding { IsAvailable: true } building || !building.HasKeyword(CrateKeyword))
                continue;
            if (building.BoundItem is null or EBuildingConstruction)
                return false;
            if (building.BoundItem is ECrate)
                crates++;
        }
        return crates > 0;
    }

    /// <summary>A crate that can be opened now. Of several the last one, which is the one with a sign.</summary>
    public ECrate? FindCrateToOpen()
    {
        ECrate? found = null;
        foreach (var slot in Slots)
            if (slot.BoundItem is ECrate crate && crate.CanBeOpened())
                found = crate;
        return found;
    }

    /// <summary>True while fewer closed crates lie here than there are slots for crates. Any free slot takes a crate.</summary>
    public bool HasRoomForCrate
    {
        get
        {
            var room = 0;
            foreach (var slot in Slots)
            {
                if (slot is not ESlotBuilding { IsAvailable: true } ring)
                    continue;
                if (ring.HasKeyword(CrateKeyword))
                    room++;
                if (ring.BoundItem is ECrate)
                    room--;
            }
            return room > 0;
        }
    }

    /// <summary>The time that the base earns for. While the game is closed, that is limited by the base's upgrades.</summary>
    public WorldTime GetPaidTime(in WorldTime time) =>
        time.IsBackground && StoreContext is { } store ? time.LimitDelta(store.State.IdleIncomeDurationMin * TimeSpan.SecondsPerMinute) : time;

    /// <summary>Whether the next wave may be called. With the filter, not while a beacon is selected.</summary>
    public bool GetIsReadyForBattle(bool filterSelected)
    {
        if (World?.BattleSystem is not { } battles)
            return false;
        if (battles.GetBattleInstance(this) is { } last)
        {
            if (last.Result is BattleSystem.Results.Starting or BattleSystem.Results.InProgress)
                return false;
            if (last.TimeSinceResult < (last.Result == BattleSystem.Results.Failure ? RestAfterFailure : RestAfterBattle))
                return false;
        }
        var wave = battles.GetUnlockedLevel(this);
        if (BattleConfiguration is null || wave >= BattleConfiguration.Waves.Length)
            return false;
        if (filterSelected && World.Selection is { } selection)
            foreach (var activator in Activators)
                if (selection.ContainsItem(activator))
                    return false;
        return BattleConfiguration.GetWaveConfig(wave) is { } config && GetMaxTurretLevel(poweredOnly: true) >= config.RequiredTurretLevel;
    }
}
