/*
 * Lists the results of GetValueType, where Unknown also covers an empty range.
 */
namespace Kelmora.Foundation;

public partial struct TextParser
{
    public enum ValueTypes { Unknown, Numeric, String, Literal }
}
