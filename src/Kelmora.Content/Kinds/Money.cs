using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Store;

namespace Kelmora.Content.Kinds;

/// <summary>
/// The currencies with which the player pays. Found anywhere by <c>Assets.Find&lt;Currency&gt;(Money.Coins)</c>.
/// </summary>
public static class Money
{
    public const string Coins = "Coins";
    public const string Gems = "Gems";

    /// <summary>
    /// The power that buildings use and provide. It isn't saved, because each loaded building adds its own again.
    /// </summary>
    public const string Watts = "Watts";

    public const string Shells = "Shells";
    public const string Grenades = "Grenades";

    /// <summary>The currency that hires heroes, one for each.</summary>
    public const string HeroTokens = "Hero tokens";

    internal static void Make()
    {
        Add(Coins, "std", Currency.CurrencyFlags.Standard, Color.Hex(0xDEA600), Icons.Coin);
        Add(Gems, "prm", Currency.CurrencyFlags.Premium, Color.Hex(0x3BA7D9), Icons.Gem);
        Add(Watts, null, Currency.CurrencyFlags.None, Color.Hex(0xFFC46B), Icons.Watt);
        Add(Shells, "shl", Currency.CurrencyFlags.None, Color.Hex(0xD79C86), Icons.Shell);
        Add(HeroTokens, "tok", Currency.CurrencyFlags.None, Color.Hex(0xFFC46B), Icons.Token);
        // These two are no money. Their texts stand on buttons in place of a price.
        Assets.Add(new Currency
        {
            Name = "Currency_AdWatch", Display = { FullName = "Ad Watch", PostfixPattern = "Watch", Description = "Watch an advert" },
            Normal = new(Icons.Advert, Color.White)
        });
        Assets.Add(new Currency
        {
            Name = "Currency_Locked", Display = { FullName = "Locked", Description = "Unavailable to purchase" },
            Normal = new(Icons.Lock, Color.White), Disabled = new(Icons.Lock, Style.Faint)
        });
        Add(Grenades, "chg", Currency.CurrencyFlags.None, Color.Hex(0xC4533C), Icons.Grenade, "Press a cash machine, and one opens it.");
    }

    private static void Add(string name, string? id, Currency.CurrencyFlags flags, Color color, Sprite icon, string says = "") => Assets.Add(new Currency
    {
        Name = name,
        FileId = id,
        Flags = flags,
        Display = { FullName = name, FlatIcon = icon, PostfixPattern = $"{{0}} <icon={icon.Name}>", Description = says },
        Normal = new(Colored(icon, color), color),
        NotAffordable = new(Colored(icon, color), Style.RedText),
    });

    private static Sprite Colored(Sprite icon, Color color) => icon is DrawnSprite drawn ? drawn.Tinted(color) : icon;
}
