/*
 * Checks in which order SelectionManager tells of its changes. Things and listeners write into the
 * shared list _told: a Thing adds its name with + or - when it is notified, the hero handler adds
 * the new hero, and the Listener adds "changed". Comparing the whole list therefore proves the
 * order and also that nothing else was told.
 */
using Kelmora.Input;

namespace Kelmora.Tests.Input;

public class SelectionTests
{
    private readonly List<string> _told = [];

    [Fact]
    public void Each_change_is_reported_by_itself_and_the_result_once()
    {
        using var world = new TestWorld();
        var selection = world.Add<SelectionManager>();
        selection.HeroChanged += hero => _told.Add($"hero {hero?.Name}");
        selection.RegisterListener(new Listener(_told), true);
        Thing a = Add("a"), b = Add("b"), c = Add("c");

        Check(() => selection.SelectEntity(a, false), "a+", "hero a", "changed");
        Check(() => selection.SelectEntity(b, true), "b+", "changed");
        Check(() => selection.SelectEntity(b, true), "b+", "changed");
        Check(() => selection.RemoveItem(b), "b-", "changed");
        // Selections are counted: b was selected twice and removed once, so it was told b- but is
        // still held. The Substitute below takes the other one away.
        Assert.True(selection.ContainsItem(b));
        Check(() => selection.Substitute(b, c), "b-", "c+", "changed");
        Check(() => selection.Substitute(a, b), "a-", "b+", "hero b", "changed");
        // By now a has left the selection, so there is nothing to replace and nobody is told.
        Check(() => selection.Substitute(a, c));
        // Without the flag the others leave first. The hero goes from b to a in one report, with
        // no empty hero between.
        Check(() => selection.SelectEntity(a, false), "b-", "c-", "a+", "hero a", "changed");
        Check(
            () =>
            {
                // Within the scope the things are told at once, but the summary waits until the
                // scope is disposed at the end of the lambda. The hero is a before and after, so
                // no hero change is reported.
                using var change = new SelectionManager.ChangeScope(selection);
                selection.Clear();
                selection.AddRange([b, a]);
                selection.RemoveItem(b);
            },
            "a-", "b+", "a+", "b-", "changed");
        Check(() => selection.Substitute(a, null), "a-", "hero ", "changed");
        // Clearing a selection that is already empty still reports a change.
        Check(selection.Clear, "changed");
        Assert.Equal(-1, selection.GetTimeSinceSelected(a));

        void Check(Action change, params string[] expected)
        {
            _told.Clear();
            change();
            Assert.Equal(expected, _told);
        }

        Thing Add(string name)
        {
            var thing = world.Add<Thing>(name);
            thing.Told = _told;
            return thing;
        }
    }

    [Fact]
    public void A_listener_that_throws_does_not_keep_the_others_from_being_told()
    {
        using var world = new TestWorld();
        world.Log.Expect("broken");
        var selection = world.Add<SelectionManager>();
        selection.HeroChanged += _ => throw new InvalidOperationException("broken");
        selection.RegisterListener(new Listener(_told), true);
        selection.SelectEntity(world.Add<Thing>(), false);
        // The hero handler threw before this, yet the listener was told. The thing has no list of
        // its own, so only "changed" appears.
        Assert.Equal(["changed"], _told);
        selection.Clear();
        Assert.Equal((0, 2), (selection.Count, _told.Count));
    }

    [Fact]
    public void All_items_are_told_that_they_leave_also_when_the_first_removes_itself()
    {
        using var world = new TestWorld();
        var selection = world.Add<SelectionManager>();
        foreach (var name in (string[])["a", "b", "c"])
        {
            var thing = world.Add<Thing>(name);
            (thing.Told, thing.LeavesBy) = (_told, name == "a" ? selection : null);
            selection.AddItem(thing);
        }
        _told.Clear();
        selection.Clear();
        // The doubled a- comes from the removal that a makes while it is being told. It must not
        // make the loop skip b or c.
        Assert.Equal((0, "a- a- b- c-"), (selection.Count, string.Join(' ', _told)));
    }

    private sealed class Thing : MonoEntity, IEntitySelectable
    {
        public List<string>? Told { get; set; }
        public bool IsSelectable(UXEntitySelectInteraction? select, Performance? performance) => true;
        public SelectionManager? LeavesBy { get; set; }

        public override void NotifySelected(bool selected)
        {
            Told?.Add(SceneObject.Name + (selected ? "+" : "-"));
            if (!selected && LeavesBy is { } selection)
            {
                // Reset before the call, because RemoveItem notifies this thing again and would
                // otherwise recurse without end.
                LeavesBy = null;
                selection.RemoveItem(this);
            }
        }
    }

    private sealed class Listener(List<string> told) : SelectionManager.IListener
    {
        public void NotifySelectionChanged() => told.Add("changed");
    }
}
