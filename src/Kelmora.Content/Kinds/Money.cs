using Kelmora.Store;

namespace Kelmora.Content.Kinds;

/// <summary>What the player pays with. Found anywhere by <c>Assets.Find&lt;Currency&gt;(Money.Coins)</c>.</summary>
public static class Money
{
    public const string Coins = "Coins";
    public const string Gems = "Gems";

    internal static void Make()
    {
        Assets.Add(new Currency { Name = Coins, Display = { FullName = "Coins" }, FileId = "std", Flags = Currency.CurrencyFlags.Standard });
        Assets.Add(new Currency { Name = Gems, Display = { FullName = "Gems" }, FileId = "prm", Flags = Currency.CurrencyFlags.Premium });
    }
}
