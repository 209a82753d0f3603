using Kelmora.Gui;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>Tells what the bases earned while the game was away.</summary>
[StandIn]
public sealed class DLG_IdleIncome : DialogBox
{
    private const float RowHeight = 125;
    private const float OtherHeight = 359;
    private const float LeastHeight = 500;

    public DLG_IdleIncomeItem? ItemTemplate;

    /// <summary>Shows the sums, "RStd" and "RPrem".</summary>
    public DynamicText DynamicText = new();

    private UIItemBinding<Income, DLG_IdleIncomeItem>? items;

    public void Begin(IdleIncomeSet income)
    {
        var incomes = new List<Income>();
        foreach (var (segment, sum) in income.Incomes)
            incomes.Add(new(segment.Name, sum.StandardIncome, sum.PremiumIncome));
        Show(incomes);
    }

    public void Show(IReadOnlyList<Income> incomes)
    {
        double standard = 0, premium = 0;
        foreach (var income in incomes)
            (standard, premium) = (standard + income.Standard, premium + income.Premium);
        items ??= new(ItemTemplate!);
        items.UpdateWithSource(incomes);
        DynamicText.SetDynamic("RStd", standard, NumberFormat.Clicker);
        DynamicText.SetDynamic("RPrem", premium, NumberFormat.Clicker);
        DynamicText.Push();
        rectTransform.SetHeight(MathF.Max(OtherHeight + items.Count * RowHeight, LeastHeight));
        Show();
    }

    public void Claim() => Hide();

    /// <summary>What one base earned.</summary>
    public readonly record struct Income(string Name, double Standard, double Premium);
}
