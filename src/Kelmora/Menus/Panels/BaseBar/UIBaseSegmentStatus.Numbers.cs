/*
 * Fills the texts of the panel with the numbers of a base. UpdateNumbers collects the values for
 * the present level and the next, and GetPower adds up the buildings. SetPair writes a value
 * together with its change, and SetValue does the formatting, but only for numbers that differ
 * from those last written.
 */
using Kelmora.Bases;
using Kelmora.Gui;
using Kelmora.Store;

namespace Kelmora.Menus;

// Shows the values of a base at its level, and what the next level adds.
public partial class UIBaseSegmentStatus
{
    private void UpdateNumbers(BaseSegment segment, World world)
    {
        var level = segment.Level;
        var income = segment.GetIncomePerMinute();
        var (used, generated) = GetPower(segment);
        var (now, next) = (GetValue(level, segment.LevelConfigurations), GetValue(level + 1, segment.LevelConfigurations));
        // These amounts are the base's own income, to which factors for buildings and turrets don't apply.
        var earned = now?.PassiveIncomePerMinute ?? ResourceSet.None;
        var earnedNext = next?.PassiveIncomePerMinute ?? ResourceSet.None;

        // Levels count from 0 in the code and from 1 on the screen: level 2 is shown as 3, and the
        // next as 4.
        SetValue("Level", level + 1, NumberFormat.Clicker);
        SetValue("NLevel", level + 2, NumberFormat.Clicker);
        DynamicText.SetDynamic("PEarn", earned);
        SetValue("PGen", generated, NumberFormat.Integer, isSigned: true);
        // Use is negated so that it reads as a loss beside what is generated: 30 made and 20 used
        // give a PDelta of +10.
        SetValue("PUse", -used, NumberFormat.Integer, isSigned: true);
        SetValue("PDelta", generated - used, NumberFormat.Integer, isSigned: true);
        // The same amount is passed twice, so the change is 0 and its text stays hidden.
        SetPair("MGen", "MGenD", income.Amount, income.Amount, NumberFormat.Integer, isSigned: true);
        DynamicText.SetDynamic("TMIncome", income);
        SetPair("PBase", "PBaseD", ComputeStructureCountAt(segment, level), ComputeStructureCountAt(segment, level + 1), NumberFormat.Integer, isSigned: true);
        SetPair("MBase", "MBaseD", earned.Amount, earnedNext.Amount, NumberFormat.Integer, isSigned: true);
        // These pairs compare two configurations, so they are left as they are when either is
        // missing.
        if (now is not null && next is not null)
        {
            SetPair("CoreHP", "CoreHPD", now.CoreHP, next.CoreHP, NumberFormat.Integer);
            SetPair("WallHP", "WallHPD", now.WallHP, next.WallHP, NumberFormat.Integer);
            SetPair("TDmg", "TDmgD", now.TurretBonusDamage, next.TurretBonusDamage, NumberFormat.Percent, isSigned: true);
        }
        // There is one level more than there are waves, since a base starts on a level before its
        // first wave: 3 waves give 4.
        var waves = (segment.BattleConfiguration?.Waves.Length ?? 0) + 1;
        var wave = world.BattleSystem?.GetUnlockedLevel(segment) ?? 0;
        SetValue("CWave", wave + 1, NumberFormat.Clicker);
        SetValue("Coming", segment.BattleConfiguration?.GetWaveConfig(wave)?.CountZombies() ?? 0, NumberFormat.Clicker);
        SetValue("TWave", waves, NumberFormat.Clicker);
        SetValue("TLevel", waves, NumberFormat.Clicker);
    }

    /// <summary>How much power the working buildings use, and how much they generate.</summary>
    private static (double Used, double Generated) GetPower(BaseSegment segment)
    {
        var (used, generated) = (0d, 0d);
        for (var i = 0; i < segment.Structures.Count; i++)
        {
            var building = segment.Structures[i];
            // A building without power counts on neither side, even if it is a supply.
            if (!building.IsPowered)
                continue;
            // The two tests are independent, so a supply that has a cost of its own adds to both
            // sums.
            if (building.Type?.SupplyCost.Amount is > 0 and var amount)
                used += amount;
            if (building is EBuildingSupply supply)
                generated += supply.Amount.Amount;
        }
        return (used, generated);
    }

    private void SetValue(string name, double value, NumberFormat format, bool isSigned = false)
    {
        var item = DynamicText.GetDynamic(name);
        var hash = value.GetHashCode();
        // The hash of the number is kept with the text, so an unchanged value returns here before
        // a new string is made.
        if (!item.IsValid || item.Hash == hash)
            return;
        var text = TextExt.StringifyValue(value, format);
        // With isSigned, 12 becomes +12 and zero gets a plus too; a negative number is left as it
        // was formatted.
        item.SetValue(isSigned && value >= 0 ? $"+{text}" : text, hash);
    }

    /// <summary>Writes a value, and beside it the change that the next level brings, if any.</summary>
    private void SetPair(string name, string changeName, double value, double next, NumberFormat format, bool isSigned = false)
    {
        // With 100 now and 150 at the next level, this writes 100 and +50. When both are equal,
        // the object of the change is switched off.
        SetValue(name, value, format, isSigned);
        var change = next - value;
        SetValue(changeName, change, format, isSigned: true);
        DynamicText.GetDynamic(changeName).SetEnabledGO(change != 0);
    }
}
