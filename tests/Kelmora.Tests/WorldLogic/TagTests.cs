using Kelmora.WorldLogic;
using FilterChanges = Kelmora.WorldLogic.VariablesSystem.FilterChanges;

namespace Kelmora.Tests.WorldLogic;

public sealed class TagTests : TestWorld
{
    private static readonly string[] Names = ["Powered", "HomeBase", "Soldier"];

    private readonly VariablesSystem _store;

    public TagTests() => _store = Add<VariablesSystem>("Tags");

    /// <summary>Keeps a list by the changes that it is told of, and fails on an impossible change.</summary>
    private sealed class Follower(VariablesSystem store, params string[] tags)
    {
        public readonly VariablesSystem.Filter Filter = new(tags);
        public readonly HashSet<Component> Members = [];
        public Action? Meanwhile;
        public bool IsMoving;

        public void Hear(FilterChanges changes)
        {
            foreach (var change in changes)
            {
                var thing = store.GetComponentById(change.ComponentId)!;
                Assert.True(change.IsAdded ? Members.Add(thing) : Members.Remove(thing));
                Meanwhile?.Invoke();
            }
        }
    }

    [Fact]
    public void A_follower_of_a_filter_always_knows_its_members_whatever_changes_meanwhile()
    {
        var chance = new Random(7);
        var things = Enumerable.Range(0, 12).Select(i => (Component)Add<VariableBindingEntity>($"thing {i}")).ToArray();
        var followers = Enumerable.Range(0, 6).Select(i => new Follower(_store, Names[(i % 3)..(i % 3 + 1 + i / 3 % (3 - i % 3))])).ToArray();
        var joined = new HashSet<Follower>();
        var isQuiet = false;
        foreach (var follower in followers)
            follower.Meanwhile = () => Act(0.15f);

        for (var round = 0; round < 3000; round++)
        {
            Act(1);
            if (chance.Next(4) > 0)
                continue;
            Step();
            isQuiet = true;
            Step();
            isQuiet = false;
            foreach (var follower in followers)
                Assert.Equal(joined.Contains(follower) ? Match(follower) : [], follower.Members.OrderBy(each => each.SceneObject.Name));
        }

        void Act(float probability)
        {
            if (isQuiet || chance.NextSingle() >= probability)
                return;
            var thing = things[chance.Next(things.Length)];
            switch (chance.Next(8))
            {
                case 0:
                    _store.DeregisterCollectionObject(thing);
                    break;
                case 1:
                    var follower = followers[chance.Next(followers.Length)];
                    if (follower.IsMoving)
                        break;
                    follower.IsMoving = true;
                    _store.RegisterFilter(follower.Filter, follower.Hear, !joined.Contains(follower), prewarm: true);
                    if (!joined.Remove(follower))
                        joined.Add(follower);
                    follower.IsMoving = false;
                    break;
                default:
                    _store.RegisterTags(thing, [Names[chance.Next(3)]], chance.Next(2) == 0, deregisterIfEmpty: chance.Next(3) == 0);
                    break;
            }
        }

        IEnumerable<Component> Match(Follower follower) => things
            .Where(thing => _store.GetCollectionId(thing) is >= 0 and var id && follower.Filter.Items.All(name => _store.HasTag(id, name)))
            .OrderBy(each => each.SceneObject.Name);
    }

    [Fact]
    public void A_follower_that_joins_during_a_change_misses_nothing_and_neither_does_the_other()
    {
        var thing = Add<VariableBindingEntity>("thing");
        var (first, second) = (new Follower(_store, "A"), new Follower(_store, "A"));
        _store.RegisterFilter(first.Filter, first.Hear, true, prewarm: false);
        _store.AddTags(thing, ["A"]);
        _store.RegisterFilter(first.Filter, second.Hear, true, prewarm: true);
        Assert.Equal([thing], first.Members);
        Assert.Equal([thing], second.Members);
        Step();
        Assert.Single(first.Members);
    }

    [Fact]
    public void A_number_needs_its_tag_and_disappears_with_it()
    {
        var (one, two) = (Add<VariableBindingEntity>("one"), Add<VariableBindingEntity>("two"));
        var id = _store.RequireCollectionId(one);
        _store.SetValue(id, "Count", 5);
        Assert.Equal((true, 5), (_store.HasTag(id, "Count"), _store.GetValue(id, "Count")));
        _store.ClearValue(id, "Count");
        Assert.Equal((true, 0), (_store.HasTag(id, "Count"), _store.GetValue(id, "Count")));
        _store.SetValue(id, "Count", 5);
        _store.ClearTag(id, "Count");
        _store.SetTag(id, "Count", true);
        Assert.Equal(0, _store.GetValue(id, "Count"));

        _store.DeregisterCollectionObject(one);
        Assert.Equal(id, _store.RequireCollectionId(two));
        Assert.False(_store.HasTag(id, "Count"));
    }
}
