using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Store;

/// <summary>A type of money, and how it is shown. Currencies are compared by identity.</summary>
public sealed class Currency : Asset, IFileId
{
    public string? FileId;
    public CurrencyFlags Flags;
    public DisplayData Display = new();
    public StateData Normal = StateData.Default;
    public StateData Disabled = new(null, new Color(0.5f, 0.5f, 0.5f));
    public StateData NotAffordable = new(null, new Color(0.5f, 0.5f, 0.5f));

    private static Currency? _adWatch;
    private static Currency? _locked;

    [Flags]
    public enum CurrencyFlags
    {
        None = 0,
        Standard = 1,
        Premium = 2,
    }

    /// <summary>
    /// The names and texts of a currency. A pattern contains "{0}" in place of the number. Without a pattern,
    /// the name follows the number.
    /// </summary>
    public record struct DisplayData()
    {
        public string FullName = "";
        public string PluralName = "";
        public string PostfixPattern = "";
        public string PostfixPatternUnaffordable = "";
        public string Description = "";
        public Sprite? FlatIcon;
    }

    /// <summary>The icon and the colour with which an amount is shown.</summary>
    public readonly record struct StateData(Sprite? Icon, Color Color)
    {
        public static StateData Default => new(null, Color.White);
    }

    /// <summary>The currency of prices that are paid by watching an advert.</summary>
    public static Currency AdWatch => RequireStaticCurrency(ref _adWatch, "Currency_AdWatch", "Ad Watch", "Watch an advert");

    /// <summary>The currency of things that can't be bought.</summary>
    public static Currency Locked => RequireStaticCurrency(ref _locked, "Currency_Locked", "Locked", "Unavailable to purchase");

    string? IFileId.FileId => FileId;

    /// <summary>The name that the player reads, or else the name of the asset.</summary>
    public override string Name
    {
        get => string.IsNullOrEmpty(Display.FullName) ? base.Name : Display.FullName;
        set => base.Name = value;
    }

    public bool IsTangible => true;

    /// <summary>A number by which currencies are sorted. It is the same in every run of the program.</summary>
    internal int Hash
    {
        get
        {
            var hash = 0;
            foreach (var character in FileId ?? "")
                hash = unchecked(hash * 31 + character);
            return hash;
        }
    }

    /// <summary>
    /// Returns the authored currency with this asset name, or creates one. Each run of the game has its own.
    /// </summary>
    private static Currency RequireStaticCurrency(ref Currency? kept, string assetName, string name, string description) =>
        kept.IsAlive() ? kept : kept = FindStaticCurrency(assetName, name, description);

    private static Currency FindStaticCurrency(string assetName, string name, string description)
    {
        var authored = new List<Currency>();
        Assets.GetAll(authored);
        return authored.Find(currency => currency.AssetName == assetName)
            ?? Assets.Add(new Currency { Name = assetName, Display = { FullName = name, Description = description } });
    }

    private string AssetName => base.Name;
}
