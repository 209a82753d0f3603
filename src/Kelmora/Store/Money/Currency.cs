using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Store;

/// <summary>A kind of money, and how it is shown. Compared by identity.</summary>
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

    /// <summary>Names and texts. A pattern holds the number's place as "{0}"; without one the name follows the number.</summary>
    public record struct DisplayData()
    {
        public string FullName = "";
        public string PluralName = "";
        public string PostfixPattern = "";
        public string PostfixPatternUnaffordable = "";
        public string Description = "";
        public Sprite? FlatIcon;
    }

    /// <summary>The look of an amount.</summary>
    public readonly record struct StateData(Sprite? Icon, Color Color)
    {
        public static StateData Default => new(null, Color.White);
    }

    /// <summary>Prices what is paid for by watching an advert.</summary>
    public static Currency AdWatch => RequireStaticCurrency(ref _adWatch, "Currency_AdWatch", "Ad Watch", "Watch an advert");

    /// <summary>Marks what cannot be bought.</summary>
    public static Currency Locked => RequireStaticCurrency(ref _locked, "Currency_Locked", "Locked", "Unavailable to purchase");

    string? IFileId.FileId => FileId;

    /// <summary>What the player reads, else the asset's own name.</summary>
    public override string Name
    {
        get => string.IsNullOrEmpty(Display.FullName) ? base.Name : Display.FullName;
        set => base.Name = value;
    }

    public bool IsTangible => true;

    /// <summary>The same in every process, so that what is sorted by it stays in its order.</summary>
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

    /// <summary>The authored currency of that asset name, or one made here. Each run of the game has its own.</summary>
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
