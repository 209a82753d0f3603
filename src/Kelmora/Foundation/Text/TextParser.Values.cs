namespace Kelmora.Foundation;

public partial struct TextParser
{
    public int TakeInt(int defaultValue = 0)
    {
        // Stops at the first character that isn't a digit: "1.5" gives 1 and leaves ".5".
        if (ReadInt(String, ref I, End) is not { } value)
            return defaultValue;

        DoWS();
        return value;
    }

    public float TakeFloat(float defaultValue = 0)
    {
        if (ReadFloat(String, ref I, End) is not { } value)
            return defaultValue;

        DoWS();
        return value;
    }

    public bool TakeBool(bool defaultValue = false)
    {
        if (ReadBool(String, ref I, End) is not { } value)
            return defaultValue;

        DoWS();
        return value;
    }

    public Number TakeNumber()
    {
        var number = ReadNumber(String, ref I, End);
        if (number.IsValid)
            DoWS();
        return number;
    }

    /// <summary>The type of the value that comes next, judged by its first character.</summary>
    public readonly ValueTypes GetValueType()
    {
        // A local index keeps the parser in place, whereas DoWS would move I.
        var i = I;
        while (i < End && char.IsWhiteSpace(String[i]))
            i++;

        if (i < End && String[i] == '"')
            return ValueTypes.String;
        if (i < End && String[i] == '-')
            i++;
        if (i >= End)
            return ValueTypes.Unknown;

        // A minus sign was passed over above, so "-5" is Numeric, "true" is Literal and "(" is
        // Unknown.
        return char.IsNumber(String[i]) ? ValueTypes.Numeric
            : char.IsLetterOrDigit(String[i]) ? ValueTypes.Literal
            : ValueTypes.Unknown;
    }
}
