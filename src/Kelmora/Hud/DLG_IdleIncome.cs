using System.Globalization;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>Tells what the bases earned while the game was away.</summary>
[StandIn]
public sealed class DLG_IdleIncome : DialogBox
{
    public Text Message = null!;
    public Button CloseButton = null!;

    public void Begin(IdleIncomeSet income)
    {
        double standard = 0, premium = 0;
        foreach (var (_, sum) in income.Incomes)
        {
            standard += sum.Standard;
            premium += sum.Premium;
        }
        var text = string.Create(CultureInfo.InvariantCulture, $"<icon=Coin> {Math.Floor(standard):N0}");
        if (premium > 0)
            text += string.Create(CultureInfo.InvariantCulture, $"    <icon=Gem> {Math.Floor(premium):N0}");
        Message.Value = text;
        Show();
    }

    protected override void OnEnable() => CloseButton.Clicked += Hide;
    protected override void OnDisable() => CloseButton.Clicked -= Hide;
}
