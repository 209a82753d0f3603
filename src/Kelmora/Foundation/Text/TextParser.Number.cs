namespace Kelmora.Foundation;

public partial struct TextParser
{
    /// <summary>Where a number stands in a text, so that its reader can choose between whole and fractional.</summary>
    public struct Number
    {
        public string? Source;
        public bool Negative;

        /// <summary>First digit before the point.</summary>
        public int NumeratorI;

        /// <summary>Just after the point, or the end of the digits when there is none.</summary>
        public int DecimalI;

        public int EndI;

        [MemberNotNullWhen(true, nameof(Source))]
        public readonly bool IsValid => Source is not null;

        /// <summary>True also for "12.", whose point has no digits behind it.</summary>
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
