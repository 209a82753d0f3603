/*
 * Polls the play every frame, but rewrites each text only when its rounded value differs from the
 * one last shown. Nothing is displayed until Initialise has supplied a living play.
 */
using System.Globalization;
using Kelmora.Engine.Interface;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>Shows the player's money and the time of the day.</summary>
[StandIn]
public sealed class StatusBar : Component
{
    public Text Money = null!;
    public Text Day = null!;

    private Play? _play;
    /// <summary>
    /// Starts at -1, which no ordinary balance or time equals, so the first frame fills in the
    /// text.
    /// </summary>
    private (long Standard, long Premium) _shownMoney = (-1, -1);
    private int _shownMinutes = -1;

    public void Initialise(Play play) => _play = play;

    protected override void OnFrame()
    {
        if (!_play.IsAlive())
            return;
        var money = (Whole(_play.StandardResource), Whole(_play.PremiumResource));
        if (money != _shownMoney)
        {
            _shownMoney = money;
            Money.Value = string.Create(CultureInfo.InvariantCulture,
                $"<color=#DEA600><icon=Coin></color> {money.Item1:N0}    <color=#3BA7D9><icon=Gem></color> {money.Item2:N0}");
        }
        if (_play.World is not { TimeOfDay: { } time } world)
            return;
        // A day has 360 degrees, so one is four minutes; the clock shows every half hour.
        var minutes = (int)(time.Time * 4 / 30) * 30;
        // At 100 degrees, 400 minutes round down to 390, shown as 06:30. The sun or moon also
        // changes only when this value does.
        if (minutes == _shownMinutes)
            return;
        _shownMinutes = minutes;
        Day.Value = $"<color=#FFC46B><icon={(world.IsNight ? "Moon" : "Sun")}></color> {minutes / 60:00}:{minutes % 60:00}";
    }

    /// <summary>
    /// Rounds down, so 99.9 shows as 99; a missing resource counts as 0.
    /// </summary>
    private long Whole(Currency? currency) => (long)Math.Floor(_play!.GetResource(currency)?.Amount ?? 0);
}
