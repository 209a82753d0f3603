/*
 * Checks three kinds of identifiers: numbers written as short base-64 keys, ids fit for files, and
 * references that pack an element's id with a hint at its index. Owner and Reference are the
 * smallest types that satisfy the reference interfaces; a lookup tries to find the id and writes
 * the new hint back into the reference.
 */
using System.Text;
using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class IdentifierTests
{
    /// <summary>
    /// A stands for 0, the highest digit comes first, and A fills up to minDigits. −1 is read as 32
    /// set bits: five digits of 63 and a first digit with the remaining two bits, 3, hence D.
    /// </summary>
    [Theory]
    [InlineData(0, 1, "A")]
    [InlineData(64, 1, "BA")]
    [InlineData(0, 6, "AAAAAA")]
    [InlineData(-1, 1, "D_____")]
    public void Numbers_become_short_keys(int number, int minDigits, string expected)
    {
        Assert.Equal(expected, Base64.GetBase64Str(number, minDigits: minDigits));

        var builder = new StringBuilder("!");
        // Given a builder, the method puts the key in front of its content and returns an empty
        // string.
        Assert.Equal("", Base64.GetBase64Str(number, builder, minDigits));
        Assert.Equal(expected + "!", builder.ToString());
    }

    /// <summary>
    /// The two properties are independent: "-" and "" can be stored without being valid, while
    /// white space at the edge or a letter beyond ASCII prevents storing an otherwise valid id.
    /// </summary>
    [Theory]
    [InlineData("-", false, true)]
    [InlineData("", false, true)]
    [InlineData("x", true, true)]
    [InlineData("hut {2}", true, true)]
    [InlineData(" x", true, false)]
    [InlineData("x\n", true, false)]
    [InlineData("h\u00fctte", true, false)]
    public void File_ids(string id, bool isValid, bool isStorable)
    {
        Assert.Equal(isValid, FileIdExt.IsValidId(id));
        Assert.Equal(isStorable, FileIdExt.IsStorableId(id));
    }

    [Fact]
    public void A_reference_finds_its_element_again_when_the_list_has_moved()
    {
        var owner = new Owner { new(-5), new(7), new(9), new(9) };
        var reference = new Reference { IdData = ReferencedByIdExt.EncodeId(7, 1) };
        Assert.Equal(1, owner.RequireIndex(ref reference));

        owner.RemoveAt(0);
        // The hint still says 1, where a 9 now stands. The id decides, so 7 is found at 0 and the
        // hint is corrected.
        Assert.Equal(7, owner.Require(ref reference).Id);
        Assert.Equal(0, ReferencedByIdExt.GetHint(reference));

        owner.RemoveAt(0);
        Assert.Equal(default, owner.Require(ref reference));
        // A failed lookup keeps the id and only clears the hint to −1.
        Assert.Equal((7, -1), (ReferencedByIdExt.GetId(reference), ReferencedByIdExt.GetHint(reference)));

        var twice = new Reference { IdData = ReferencedByIdExt.EncodeId(9, -1) };
        // Without a hint the later of two equal ids is found.
        Assert.Equal(1, owner.RequireIndex(ref twice));
        // The hint fills the upper 16 bits and the id the lower: 3 × 65536 + 65531, the latter
        // being −5 as an unsigned short.
        Assert.Equal(262_139, ReferencedByIdExt.EncodeId(-5, 3));
    }

    private readonly record struct Element(short Id) : IReferencableById;

    private struct Reference : IReferencedById
    {
        /// <summary>
        /// The lookups take the struct by ref, or the corrected hint would be lost in a copy.
        /// </summary>
        public int IdData { get; set; }
    }

    private sealed class Owner : List<Element>, IReferencedByIdCollection<Element, Reference>
    {
        public IList<Element> GetItems() => this;
    }
}
