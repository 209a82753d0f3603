using System.IO;
using System.Text;
using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class SaveDocumentTests
{
    [Fact]
    public void A_save_is_a_text_of_named_scopes_around_runs_of_values()
    {
        var text = SaveText.Write(document =>
        {
            using var root = document.CreateScope("R");
            uint version = 6;
            root.SerializeVariant(ref version);
            using (var play = root.CreateScope("Play"))
                play.SerializeInline((ushort)0x0201);
            root.ReadScope(null);
            root.SerializeInline((byte)255);
        });

        Assert.Equal("R{Bg=Play{AQI}~_w}", text);
    }

    [Fact]
    public void Values_come_back_from_between_and_behind_child_scopes()
    {
        var text = SaveText.Write(document =>
        {
            using var root = document.CreateScope("R");
            foreach (var number in new[] { 1, 2, 3 })
            {
                var value = number;
                root.Serialize(ref value);
                using var child = root.CreateScope("Child");
                value = -number;
                child.Serialize(ref value);
            }

            var last = "the end: \u00e9\u4e2d";
            root.Serialize(ref last);
        });

        using var reader = SaveText.Read(text);
        using var scope = reader.CreateScope("R");
        foreach (var number in new[] { 1, 2, 3 })
        {
            var value = 0;
            Assert.True(scope.Serialize(ref value));
            Assert.Equal(number, value);
            // Not reading a child's values must not disturb what comes after it.
            using var child = scope.CreateScope("Child");
            if (number != 2)
                Assert.True(child.Serialize(ref value));
        }

        string? text2 = null;
        scope.Serialize(ref text2);
        Assert.Equal("the end: \u00e9\u4e2d", text2);
    }

    [Theory]
    [InlineData("plain")]
    [InlineData("")]
    [InlineData("a,b:c{d}e~f=g\\h\"i j")]
    [InlineData("\"quoted\"")]
    [InlineData("\\")]
    public void A_name_is_found_and_returned_as_it_was_given(string name)
    {
        var text = SaveText.Write(document =>
        {
            using (var scope = document.CreateScope(name))
                scope.SerializeInline((byte)7);
            using (var next = document.CreateScope("next"))
                next.SerializeInline((byte)8);
        });

        using var byName = SaveText.Read(text);
        using (var scope = byName.CreateScope(name))
            Assert.Equal(7, scope.SerializeInline((byte)0));

        using var any = SaveText.Read(text);
        using (var scope = any.CreateRoot().ReadScope("unused"))
            Assert.Equal(name, scope.Name);
        using (var scope = any.CreateRoot().ReadScope("unused"))
            Assert.Equal(8, scope.SerializeInline((byte)0));
    }

    [Fact]
    public void A_look_up_goes_forward_only_and_takes_the_first_name_that_begins_with_the_given_one()
    {
        using var reader = SaveText.Read("A{}Stats{AQ}Stat{Ag}B{}");

        using (var scope = reader.CreateScope("Stat"))
            Assert.Equal(1, scope.SerializeInline((byte)0));
        Assert.False(reader.CreateScope("A").IsValid);
        Assert.False(reader.CreateScope("C").IsValid);
        using (var scope = reader.CreateScope("Stat"))
            Assert.Equal(2, scope.SerializeInline((byte)0));
        Assert.True(reader.CreateScope("B").IsValid);
    }

    [Fact]
    public void A_keyed_list_ends_at_its_mark()
    {
        void Serialize(JBScope list, Dictionary<string, byte> items)
        {
            if (list.IsWriting)
            {
                foreach (var (key, value) in items)
                {
                    using var scope = list.ReadScope(key);
                    scope.SerializeInline(value);
                }

                list.ReadScope(null);
                return;
            }

            while (true)
            {
                using var scope = list.ReadScope(null);
                if (!scope.IsValid || scope.Name == "")
                    return;
                items[scope.Name!] = scope.SerializeInline((byte)0);
            }
        }

        var items = new Dictionary<string, byte> { ["one"] = 1, ["two"] = 2 };
        var text = SaveText.Write(document =>
        {
            Serialize(document, items);
            using var after = document.CreateScope("after");
        });

        using var reader = SaveText.Read(text);
        var read = new Dictionary<string, byte>();
        Serialize(reader, read);
        Assert.Equal(items, read);
        Assert.True(reader.CreateScope("after").IsValid);
    }

    [Fact]
    public void A_missing_scope_leaves_the_object_as_it_was()
    {
        using var reader = SaveText.Read("R{AQID}");
        using var root = reader.CreateScope("R");
        var missing = root.CreateScope("Missing").CreateScope("Deeper");

        var value = 5;
        Assert.False(missing.IsValid || missing.IsReading || missing.IsWriting || missing.CanReadOrWrite(0));
        Assert.True(missing.IsAtEnd);
        Assert.False(missing.Serialize(ref value));
        Assert.Equal(5, value);

        // The failed look-up ended the values, and they are not given out twice.
        Assert.Equal(3, root.GetRemainingBinaryLength());
        uint version = 9;
        Assert.False(root.TrySerialize(ref version));
        Assert.Equal(9u, version);
        Assert.True(root.CanReadOrWrite(3));
        Assert.Throws<EndOfStreamException>(() => root.Serialize(ref value));
    }

    [Fact]
    public void Values_go_to_the_innermost_open_scope()
    {
        var text = SaveText.Write(document =>
        {
            using var outer = document.CreateScope("Outer");
            using var inner = outer.CreateScope("Inner");
            outer.SerializeInline((byte)1);
        });

        Assert.Equal("Outer{Inner{AQ}}", text);
    }

    [Fact]
    public void Hand_written_punctuation_reads_the_same()
    {
        using var reader = SaveText.Read("\"R\": {\n  AQ=, \"Play\": { Ag }, \"Empty\"~ Aw=}");
        using var root = reader.CreateScope("R");
        Assert.Equal(1, root.SerializeInline((byte)0));
        using (var play = root.CreateScope("Play"))
            Assert.Equal(2, play.SerializeInline((byte)0));
        using (var empty = root.ReadScope(null))
            Assert.Equal("Empty", empty.Name);
        Assert.Equal(3, root.SerializeInline((byte)0));
    }

    [Theory]
    [InlineData("R{Bg=Play{}}\n")]
    [InlineData("R{Bg=Play{}")]
    [InlineData("R{")]
    [InlineData("R{Bg=")]
    [InlineData("R{Bg")]
    [InlineData("R{~")]
    [InlineData("R{}}")]
    [InlineData("R{Bg,Play{}}")]
    [InlineData("R{B!=Play{}}")]
    [InlineData("R{B\\g}")]
    [InlineData("R{Bg =}")]
    [InlineData("\"R{}")]
    [InlineData("R{\u00ff}")]
    [InlineData(" ")]
    [InlineData("\\")]
    public void A_damaged_text_is_refused_whole(string text) =>
        Assert.Throws<MalformedDocumentException>(() => SaveText.Read(text));

    [Fact]
    public void An_empty_text_holds_no_scopes_and_no_bytes()
    {
        using var reader = SaveText.Read("");
        Assert.False(reader.CreateScope("R").IsValid);
        Assert.Equal(0, reader.GetRemainingBytes());
    }

    [Fact]
    public void A_hundred_thousand_values_come_back_equal()
    {
        var text = SaveText.WriteScopes(5_000, 20);

        using var reader = SaveText.Read(text);
        Assert.Equal(SaveText.Sum(5_000, 20), SaveText.ReadScopes(reader));
    }

    /// <summary>A damaged save is read or refused: the game does not hang, throw another error, or run out of memory.</summary>
    [Fact]
    public void Any_damage_ends_in_a_document_or_in_a_MalformedDocumentException()
    {
        const string marks = "{}~=,:\\\"@ \n\u00e9Az09-_";
        var original = SaveText.WriteScopes(6, 5);
        var random = new Random(5);
        var text = new StringBuilder();
        var (read, refused) = (0, 0);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var round = 0; round < 100_000; round++)
        {
            text.Clear().Append(original);
            for (var change = random.Next(1, 4); change > 0; change--)
            {
                var at = random.Next(text.Length);
                switch (random.Next(4))
                {
                    case 0:
                        text[at] = marks[random.Next(marks.Length)];
                        break;
                    case 1:
                        text.Insert(at, marks[random.Next(marks.Length)]);
                        break;
                    case 2:
                        text.Remove(at, Math.Min(random.Next(1, 20), text.Length - at - 1));
                        break;
                    default:
                        text.Length = Math.Max(at, 1);
                        break;
                }
            }

            try
            {
                using var reader = SaveText.Read(text.ToString());
                read++;
                SaveText.ReadScopes(reader);
            }
            catch (MalformedDocumentException)
            {
                refused++;
            }
            catch (EndOfStreamException)
            {
                // A whole document whose values are fewer than the game expects.
            }
        }

        Assert.True(read > 1_000 && refused > 1_000, $"{read} read, {refused} refused");
        Expect.Less(GC.GetAllocatedBytesForCurrentThread() - before, 100_000L * 100 * original.Length);
    }
}
