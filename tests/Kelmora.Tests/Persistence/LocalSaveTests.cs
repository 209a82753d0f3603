using Kelmora.Persistence;

namespace Kelmora.Tests.Persistence;

public sealed class LocalSaveTests : IDisposable
{
    private static readonly PersistenceAdapterPP Store = PersistenceAdapterPP.Instance;

    public LocalSaveTests() => Preferences.Open(null);

    public void Dispose() => Preferences.Open(null);

    [Fact]
    public void A_record_reads_back_with_its_header()
    {
        var meta = new PersistenceAdapter.GameMeta { ChannelKey = "aB3_-x", PlayTime = TimeSpan.FromHours(1), Summary = "1:2 | 3" };
        Assert.True(Store.CreateInstance("P_Save").WriteData("R{}", meta).GetResult());

        Assert.Equal("Meta{861C46800:aB3_-x:1:2 | 3}R{}", Preferences.GetString("P_Save"));
        var slot = Store.CreateInstance("P_Save");
        Assert.Equal("R{}", slot.ReadData().GetResult());
        Assert.Equal(meta, slot.ReadMeta());
    }

    [Fact]
    public void No_header_cuts_off_its_payload()
    {
        var slot = Store.CreateInstance("P_Save");
        slot.WriteData("R{}", new() { ChannelKey = "a:}", Summary = "10 {Coins}" });
        Assert.Equal("R{}", slot.GetReadData());
        Assert.Equal("10 {Coins)", slot.ReadMeta().Summary);
    }

    [Theory]
    [InlineData("Meta{1F:ab:c:d}text", "text", 31, "ab", "c:d")]
    [InlineData("Meta{0::}text", "text", 0, "", "")]
    [InlineData("Meta{nonsense}text", "text", 0, null, null)]
    [InlineData("Meta{xyz:ab:c}text", "text", 0, null, null)]
    [InlineData("Meta{never closed", "Meta{never closed", 0, null, null)]
    [InlineData("R{old}", "R{old}", 0, null, null)]
    public void Any_record_has_a_payload(string record, string payload, long ticks, string? channel, string? summary)
    {
        Preferences.SetString("P_Save", record);
        var slot = Store.CreateInstance("P_Save");
        Assert.Equal(payload, slot.GetReadData());
        Assert.Equal(new PersistenceAdapter.GameMeta { PlayTime = new(ticks), ChannelKey = channel, Summary = summary }, slot.ReadMeta());
    }

    [Theory]
    [InlineData("abcde", "-abcd")]
    [InlineData("ab-d-", "-abd-")]
    [InlineData("-b---", "-b---")]
    public void Backups_move_up_to_the_first_gap(string before, string after)
    {
        for (var slot = 0; slot < before.Length; slot++)
            Preferences.SetString(PersistenceAdapterPP.GetSaveKey(slot), before[slot] == '-' ? null : before[slot].ToString());

        PersistenceAdapterPP.UpdateBackupChain();

        for (var slot = 0; slot < after.Length; slot++)
            Assert.Equal(after[slot] == '-' ? null : after[slot].ToString(), Preferences.GetString(PersistenceAdapterPP.GetSaveKey(slot)));
    }

    // Each save is written as the name of its game and its minutes, a damaged one with an x, and one of a later version with an n.
    [Theory]
    [InlineData("a50 a40 a30 a20 a10", "-- a50 a40 a30 a20")]
    [InlineData("a50 a40 a30 a30 a10", "-- a50 a40 a30 a10")]
    [InlineData("a50 a50 a30 a20 a10", "-- a50 a30 a20 a10")]
    [InlineData("b20 b10 a30 a20 a99", "-- b20 b10 a30 a99")]
    [InlineData("b20 a20 a10 c20 d20", "-- b20 a20 c20 d20")]
    [InlineData("b90 b80 b70 a20 a30", "-- b90 b80 b70 a30")]
    [InlineData("b90 b80 a20 a30 a99x", "-- b90 b80 a30 a99x")]
    [InlineData("b90 b80 a20 a30 a99n", "-- b90 b80 a30 a99n")]
    [InlineData("e20 d20 c20 b20 a20", "-- e20 d20 c20 b20 a20")]
    [InlineData("e30 e20 d20 c20 b20 a20", "-- e30 d20 c20 b20 a20")]
    [InlineData("a99 a90 a80 a70 a60 a50 a40 a30 a20 a10", "-- a99 a90 a80 a70 a60 a50 a40 a30 a20")]
    [InlineData("k9 j9 i9 h9 g9 f9 e9 d9 c9 b9 a9", "-- k9 j9 i9 h9 g9 f9 e9 d9 c9 b9 a9")]
    public void A_full_list_loses_a_copy_before_the_oldest_and_never_the_longest_of_a_game(string before, string after)
    {
        foreach (var (slot, save) in before.Split(' ').Index())
            Store.CreateInstance(PersistenceAdapterPP.GetSaveKey(slot))
                .WriteData($"{save}=R{{{(save.EndsWith('n') ? "fw=" : "")}Play{{Stats{{4qjAMgY}}}}{(save.EndsWith('x') ? "" : "}")}",
                    new() { ChannelKey = save[..1], PlayTime = TimeSpan.FromMinutes(int.Parse(save[1..].TrimEnd('x', 'n'))) });

        PersistenceAdapterPP.UpdateBackupChain();

        var keys = new List<string>();
        Store.GetItems(keys);
        Assert.Equal(after, string.Join(' ', keys.Select(key => Store.CreateInstance(key).GetReadData()!.Split('=')[0]).Prepend("--")));
    }

    [Fact]
    public void Only_records_are_listed()
    {
        Preferences.SetString("P_Custom", "x");
        Preferences.SetString("P_Save", "x");
        Preferences.SetString("P_Backup1", "");
        var keys = new List<string>();
        Store.GetSaves().GetResult().GetSaves(keys);
        Assert.Equal(["P_Save", "P_Custom"], keys);
    }
}
