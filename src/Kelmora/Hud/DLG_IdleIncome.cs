using Kelmora.Engine.Interface;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>Tells what the bases earned while the game was away.</summary>
public sealed class DLG_IdleIncome : Component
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
        Message.Value = premium > 0
            ? $"<icon=Coin> {Math.Floor(standard):N0}    <icon=Gem> {Math.Floor(premium):N0}"
            : $"<icon=Coin> {Math.Floor(standard):N0}";
        SceneObject.Active = true;
    }

    protected override void OnEnable() => CloseButton.Clicked += Hide;
    protected override void OnDisable() => CloseButton.Clicked -= Hide;

    private void Hide() => SceneObject.Active = false;
}
