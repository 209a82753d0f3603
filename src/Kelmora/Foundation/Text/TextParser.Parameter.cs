namespace Kelmora.Foundation;

public partial struct TextParser
{
    /// <summary>One entry of a list of names and values; the name may be missing.</summary>
    public struct Parameter
    {
        public TextParser Named;
        public TextParser Value;

        public readonly bool IsValid => Value.End > 0;

        public static implicit operator TextParser(Parameter parameter) => parameter.Value;
    }
}
