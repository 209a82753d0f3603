using Kelmora.Foundation;

namespace Kelmora.Store;

/// <summary>A kind of money. Compared by identity.</summary>
public sealed class Currency : Asset, IFileId
{
    [Flags]
    public enum CurrencyFlags
    {
        None = 0,
        Standard = 1,
        Premium = 2,
    }

    /// <summary>Prices what is paid for by watching an advert.</summary>
    public static Currency AdWatch { get; } = new() { Name = "Currency_AdWatch", FullName = "Ad Watch" };

    public string? FileId;
    public CurrencyFlags Flags;
    public string FullName = "";
    public Color Normal = Color.White;
    public Color NotAffordable = new(0.5f, 0.5f, 0.5f);

    string? IFileId.FileId => FileId;
}
