using Kelmora.Foundation;
using Kelmora.Missions;
using Kelmora.Store;

namespace Kelmora.Bases;

// What others want to know about a base.
public sealed partial class BaseSegment
{
    private const string CrateKeyword = "Crate";
    private const float RestAfterFailure = 300;
    private const float RestAfterBattle = 120;
    private const double WorthOfLevel = 1.8;

    /// <summary>A wave was called here, and is not over.</summary>
    public bool IsInBattle => BattleSystem.IsActive(World?.BattleSystem?.GetBattleResult(this) ?? default);

    /// <summary>The one of its wave who has a name is there: nobody looks at anything else.</summary>
    public bool IsFacingBeast => IsInBattle && World?.BattleSystem?.GetBattleInstance(this)?.Boss is { IsDead: false } beast && beast.IsAlive();

    public bool IsAttackTaget => Configuration.IsZombieTarget && Mode != Modes.Disabled && Fences.Count + Structures.Count > 0;

    /// <summary>The last one serves all higher levels.</summary>
    public BaseSegmentConfiguration? GetLevelConfiguration() =>
        Level < 0 || LevelConfigurations.Length == 0 ? null : LevelConfigurations[Math.Min(Level, LevelConfigurations.Length - 1)];

    public StoreContext? GetStore(Play.StoreTypes storeType) =>
        storeType == Play.StoreTypes.BaseSegment ? StoreContext : World?.Play?.GetStore(storeType);

    /// <summary>By its name or its file id.</summary>
    public EBuilding? FindStructure(string name)
    {
        foreach (var structure in Structures)
            if (structure.Name == name || structure.FileId == name)
                return structure;
        return null;
    }

    /// <summary>The first place for a building that goes by a keyword.</summary>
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

    /// <summary>On the scale that all turrets share; a working mega turret is beyond it, -1 stands for no turret.</summary>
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

    /// <summary>What its turrets are worth together, counted in turrets of the level that a wave asks for.</summary>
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

    /// <summary>The nearest free slot that takes a copy of the template, at the base's level or at another.</summary>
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

    /// <summary>What an income comes to here.</summary>
    public ResourceSet ModifyIncome(ResourceSet income, bool enableJitter) => World?.Play?.ModifyIncome(income, enableJitter, this) ?? income;

    /// <summary>Every open slot for crates holds one.</summary>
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

    /// <summary>The one that waits to be opened; of several the last, which has a sign.</summary>
    public ECrate? FindCrateToOpen()
    {
        ECrate? found = null;
        foreach (var slot in Slots)
            if (slot.BoundItem is ECrate crate && crate.CanBeOpened())
                found = crate;
        return found;
    }

    /// <summary>Any free ring takes a crate, as long as fewer unopened ones lie here than there are rings for crates.</summary>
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

    /// <summary>What everything in the base earns for: of an absence no more than its night shift works.</summary>
    public WorldTime GetPaidTime(in WorldTime time) =>
        time.IsBackground && StoreContext is { } store ? time.LimitDelta(store.State.IdleIncomeDurationMin * TimeSpan.SecondsPerMinute) : time;

    /// <summary>Whether the next wave may be called.</summary>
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
