using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Tests.Gui;

public sealed class ItemListTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly SceneObject _list = RectObjects.NewRect("list");
    private readonly Row _template;

    public ItemListTests()
    {
        _list.AddRect("heading");
        _template = _list.AddRect<Row>("Prefab");
        _list.AddRect("footer");
        _world.Scene.Add(_list);
    }

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("PQR", "PR", "PR", "")]
    [InlineData("PQ", "QP", "Q", "P")]
    [InlineData("PQR", "XPQR", "PQR", "X")]
    [InlineData("PQR", "", "", "")]
    [InlineData("PQR", "RQP", "R", "QP")]
    public void Items_stay_with_their_elements_and_in_their_order(string before, string after, string kept, string made)
    {
        var binding = new UIItemBinding<object, Row>(_template);
        var elements = "PQRX".ToDictionary(c => c, c => (object)c);
        binding.UpdateWithSource([.. before.Select(c => elements[c])]);
        var old = binding.ToArray();
        binding.UpdateWithSource([.. after.Select(c => elements[c])]);

        Assert.Equal(after, string.Concat(binding.Select(row => row.Item)));
        Assert.Equal(kept, string.Concat(binding.Where(old.Contains).Select(row => row.Item)));
        Assert.Equal(made, string.Concat(binding.Except(old).Select(row => row.Item)));
        _world.Step();
        Assert.Equal($"heading Prefab {string.Concat(after.Select(c => $"{c} "))}footer", string.Join(' ', _list.Transform.Select(NameOf)));
    }

    [Fact]
    public void A_filling_pass_moves_items_and_removes_the_rest()
    {
        // Several templates may serve one list, so the binding has no template of its own.
        var binding = new UIItemBinding<object, Row>();
        object[] elements = ["a", "b", "c"];
        var told = new List<string>();
        binding.RegisterOnCreate((row, isNew) => told.Add($"{(isNew ? "+" : "-")}{row.Item}"), true);
        Fill(elements);
        var (b, c) = (binding[1], binding[2]);
        Fill(elements[2], elements[1]);
        Assert.Equal([c, b], binding);
        Assert.Equal(["+a", "+b", "+c", "-a"], told);
        _world.Step();
        Assert.Equal("heading Prefab c b footer", string.Join(' ', _list.Transform.Select(NameOf)));

        void Fill(params object[] wanted)
        {
            using var filler = binding.BeginFilling();
            foreach (var element in wanted)
                filler.RequireItem(element, _template);
        }
    }

    [Fact]
    public void The_simple_list_rebuilds_its_rows_when_the_elements_change()
    {
        var rows = new List<Row>();
        object[] elements = ["x", "p", "q"];
        UIListItems.RefreshList(rows, elements[1..], _template);
        var old = rows.ToArray();
        UIListItems.RefreshList(rows, elements[1..], _template);
        Assert.Equal(old, rows);
        UIListItems.RefreshList(rows, elements, _template);
        Assert.Empty(rows.Intersect(old));
        _world.Step();
        Assert.Equal("heading x p q Prefab footer", string.Join(' ', _list.Transform.Select(NameOf)));
    }

    [Fact]
    public void An_unchanged_list_allocates_no_memory()
    {
        var binding = new UIItemBinding<object, Row>(_template);
        var elements = Enumerable.Range(0, 100).Select(i => (object)$"{i}").ToArray();
        binding.UpdateWithSource(elements);
        binding.UpdateWithSource(elements);
        var before = GC.GetAllocatedBytesForCurrentThread();
        binding.UpdateWithSource(elements);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    private static string NameOf(Transform child) => child.SceneObject.Get<Row>() is { Item: { } item } ? $"{item}" : child.Name;

    private sealed class Row : Component, IUIItem<object>
    {
        public object Item { get; private set; } = null!;

        public void Initialise(object item)
        {
            Item = item;
            SceneObject.Active = true;
        }
    }
}
