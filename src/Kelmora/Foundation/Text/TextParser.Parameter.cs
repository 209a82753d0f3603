namespace Kelmora.Foundation;

public partial struct TextParser
{
    /// <summary>An entry of a list of parameters: a value, and its name if it has one.</summary>
    public struct Parameter
    {
        public TextParser Named;
        public TextParser Value;

        public readonly bool IsValid => Value.End > 0;

        public static implicit operator TextParser(Parameter parameter) => parameter.Value;
    }
}
