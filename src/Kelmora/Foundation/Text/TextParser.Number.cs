namespace Kelmora.Foundation;

public partial struct TextParser
{
    /// <summary>The position of a number within a text. The caller can read it as an integer or as a float.</summary>
    public struct Number
    {
        public string? Source;
        public bool Negative;

        /// <summary>The index of the first digit.</summary>
        public int NumeratorI;

        /// <summary>The index after the decimal point, or after the digits when there is no point.</summary>
        public int DecimalI;

        public int EndI;

        [MemberNotNullWhen(true, nameof(Source))]
        public readonly bool IsValid => Source is not null;

        /// <summary>True when no digits follow a decimal point, also for "12.".</summary>
        public readonly bool IsInteger => IsValid && DecimalI == EndI;

        public readonly bool IsFloat => IsValid && DecimalI < EndI;

        public readonly int ReadInteger()
        {
            if (!IsValid)
                return 0;

            var i = NumeratorI;
            var value = ReadNumerator(Source, ref i, DecimalI);
            return Negative ? unchecked(-value) : value;
        }

        public readonly float ReadFloat()
        {
            if (!IsValid)
                return 0;

            var value = 0f;
            for (var i = NumeratorI; i < DecimalI && Source[i] != '.'; i++)
                value = value * 10 + (Source[i] - '0');

            var fraction = DecimalI;
            value += ReadFraction(Source, ref fraction, EndI);
            return Negative ? -value : value;
        }
    }
}
