using System.Text;
using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// Fills the texts of a screen, written as "Level {{Level}}", with values. Set what changed, then <see cref="Push"/>
/// once: only texts with a new value are written anew, and setting a value that reads the same costs nothing.
/// </summary>
/// <remarks>The texts are read when the first value is set, and not again.</remarks>
public sealed partial class DynamicText
{
    private const string Opening = "{{";
    private const string Closing = "}}";

    // What a placeholder shows until it has a value.
    private const string NeverSet = "!@#$Y@^$";

    private static readonly StringBuilder Builder = new();

    /// <summary>The texts that contain placeholders.</summary>
    public Text?[] Items = [];

    private TextData[]? _data;
    private string[] _dynamicNames = [];
    private DynamicState[] _dynamicValues = [];
    private int[][] _dynamicReferences = [];
    private bool _isDirty;

    public DynamicText()
    {
    }

    public DynamicText(params Text?[] items) => Items = items;

    public int Count => Items.Length;

    public void Require()
    {
        if (_data is null)
            Initialise();
    }

    /// <summary>The id of a placeholder; -1 when no text contains it.</summary>
    public int GetDynamicId(string name)
    {
        Require();
        return Array.IndexOf(_dynamicNames, name);
    }

    /// <summary>
    /// A reference to a placeholder. Code that sets a value every frame can keep it, to save the search for the name.
    /// </summary>
    public DynamicTextItem GetDynamic(string name) => new(this, GetDynamicId(name));

    public bool SetDynamic(string name, string value) => GetDynamic(name).SetValue(value);
    public bool SetDynamic(string name, double value, NumberFormat format) => GetDynamic(name).SetValue(value, format);
    public bool SetDynamic(string name, TimeSpan value) => SetDynamic(name, value, TextExt.TimeFormat.TinySecondsPlus);
    public bool SetDynamic(string name, TimeSpan value, TextExt.TimeFormat format) => GetDynamic(name).SetValue(value, format);
    public bool SetDynamic<T>(string name, T value) where T : IDynamicTextValue => GetDynamic(name).SetValue(value);

    public bool SetDynamic(int id, string value)
    {
        _dynamicValues[id].HasHash = false;
        _dynamicValues[id].Hash = -1;
        return SetText(id, value);
    }

    internal bool SetDynamic(int id, string value, int hash)
    {
        Stamp(id, hash);
        return SetText(id, value);
    }

    public bool SetDynamic(int id, double value, NumberFormat format, int maxDecimals)
    {
        if (!Stamp(id, TextExt.HashifyValue(value, format), ((int)format, maxDecimals)))
            return false;
        return SetText(id, Builder.AppendValue(value, format, maxDecimals));
    }

    public bool SetDynamic(int id, TimeSpan value, TextExt.TimeFormat format)
    {
        if (!Stamp(id, value.Ticks.GetHashCode(), (format.GetHashCode(), -1)))
            return false;
        return SetText(id, Builder.AppendTime(value, format));
    }

    public bool SetDynamic<T>(int id, T value) where T : IDynamicTextValue =>
        Stamp(id, value.GetHashCode()) && SetText(id, value.GetAsString());

    /// <summary>The hash of the value last set; -1 after a plain text, 0 without a placeholder.</summary>
    public int GetHash(int id) => id < 0 ? 0 : _dynamicValues[id].Hash;

    /// <summary>Writes every text that has a new value.</summary>
    public void Push()
    {
        if (!_isDirty)
            return;
        _isDirty = false;
        for (var i = 0; i < _data!.Length; i++)
        {
            ref var text = ref _data[i];
            if (!text.Dirty)
                continue;
            text.Dirty = false;
            for (var piece = 0; piece < text.Statics.Length; piece++)
            {
                Builder.Append(text.Statics[piece]);
                if (piece < text.Dynamics.Length)
                    Builder.Append(_dynamicValues[text.Dynamics[piece]].Value);
            }
            if (Items[i].IsAlive())
                Items[i]!.Value = Builder.ToString();
            Builder.Clear();
        }
    }

    /// <summary>Appends the texts that contain a placeholder, once for each time that it occurs.</summary>
    public void GetTextItems(int id, List<Text> list)
    {
        if (id < 0)
            return;
        foreach (var index in _dynamicReferences[id])
            list.Add(Items[index]!);
    }

    /// <summary>Stores the hash of a value; returns false when the same value was set already.</summary>
    private bool Stamp(int id, int hash, (int, int) layout = default)
    {
        ref var state = ref _dynamicValues[id];
        if (state.HasHash && state.Hash == hash && state.Layout == layout)
            return false;
        state.HasHash = true;
        state.Hash = hash;
        state.Layout = layout;
        return true;
    }

    private bool SetText(int id, StringBuilder text)
    {
        var isNew = !text.Equals(_dynamicValues[id].Value);
        if (isNew)
            Change(id, text.ToString());
        text.Clear();
        return isNew;
    }

    private bool SetText(int id, string text)
    {
        if (_dynamicValues[id].Value == text)
            return false;
        Change(id, text);
        return true;
    }

    private void Change(int id, string text)
    {
        _dynamicValues[id].Value = text;
        _dynamicValues[id].Time = Clock.Time;
        foreach (var index in _dynamicReferences[id])
            _data![index].Dirty = true;
        _isDirty = true;
    }
}
