using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>
/// A placeholder of a <see cref="DynamicText"/>. If no text contains its name, setting a value does nothing.
/// </summary>
public readonly record struct DynamicTextItem(DynamicText? Set, int DynamicId)
{
    private const int AnyDecimals = 10;

    private static readonly RunValue<List<Text>> Texts = new(static () => []);

    public static DynamicTextItem None => new(null, -1);

    public bool IsValid => Set is not null && DynamicId >= 0;

    public int Hash => IsValid ? Set!.GetHash(DynamicId) : 0;

    public bool SetValue(string value) => IsValid && Set!.SetDynamic(DynamicId, value);
    public bool SetValue(string value, int hash) => IsValid && Set!.SetDynamic(DynamicId, value, hash);

    public bool SetValue(double value, NumberFormat format, int maxDecimals = AnyDecimals) =>
        IsValid && Set!.SetDynamic(DynamicId, value, format, maxDecimals);

    public bool SetValue(TimeSpan value, TextExt.TimeFormat format) => IsValid && Set!.SetDynamic(DynamicId, value, format);

    public bool SetValue<T>(T value) where T : IDynamicTextValue => IsValid && Set!.SetDynamic(DynamicId, value);

    /// <summary>The texts that contain the placeholder, in a list that the next call reuses.</summary>
    public List<Text> GetTextItems()
    {
        var texts = Texts.Value;
        texts.Clear();
        if (IsValid)
            Set!.GetTextItems(DynamicId, texts);
        return texts;
    }

    /// <summary>Shows or hides every text that contains the placeholder.</summary>
    public DynamicTextItem SetEnabledGO(bool enable)
    {
        foreach (var text in GetTextItems())
            text.SceneObject.Active = enable;
        return this;
    }

    public DynamicTextItem SetColor(Color color, bool perserveAlpha)
    {
        foreach (var text in GetTextItems())
            text.Color = perserveAlpha ? color.SetA(text.Color.A) : color;
        return this;
    }
}
