/*
 * Checks which objects a mouse or finger meets, and which of them get presses, clicks, drags,
 * hovering and the selection. Tests place graphics on a TestPage, feed its Device or use its
 * helpers for the mouse, and step the page so that the input is handled. PointerRecorder, or
 * handlers that write into its list, note what arrived, and Take returns it as text. Time matters
 * in many cases: what a press does depends on how long ago the things below the pointer changed.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Engine.Tests.Interface;

public sealed class PointerTests : IDisposable
{
    private readonly TestPage _page = new();

    /// <summary>
    /// The list of events is static, so whatever an earlier test left in it is dropped first.
    /// </summary>
    public PointerTests() => PointerRecorder.Take();

    public void Dispose() => _page.Dispose();

    // "back" lies under "panel"; "panel" has the child "button", which a mask may cut off; "front" lies over the right half.
    [Theory]
    [InlineData(150, 150, "", "button panel back")]
    [InlineData(250, 150, "", "front button panel back")]
    [InlineData(150, 350, "", "button back")]
    [InlineData(150, 350, "mask", "back")]
    [InlineData(150, 150, "mask", "button panel back")]
    [InlineData(150, 350, "mask,unmasked", "button back")]
    [InlineData(250, 150, "ghost", "front back")]
    [InlineData(250, 150, "ghost,stubborn", "front button back")]
    [InlineData(250, 150, "untouchable", "front panel back")]
    [InlineData(250, 150, "hidden", "back")]
    [InlineData(50, 500, "", "back")]
    public void A_point_meets_the_graphics_that_are_seen_there_front_to_back(float x, float y, string settings, string expected)
    {
        _page.Add<Image>("back", 0, 0, 1000, 1000);
        var panel = _page.Add<Image>("panel", 100, 100, 200, 200).SceneObject;
        // Being 300 high in a panel of 200, the button sticks out above it: at (150, 350) it is
        // hit and the panel is not, and a mask on the panel cuts it off there.
        var button = _page.Add<Image>("button", 0, 0, 200, 300, panel);
        var front = _page.Add<Image>("front", 200, 100, 100, 200);
        // Without settings, Split gives one empty string, which matches no case.
        foreach (var setting in settings.Split(','))
            switch (setting)
            {
                case "mask": panel.Add<RectMask>(); break;
                case "unmasked": button.IsMasked = false; break;
                case "ghost": panel.Add<CanvasGroup>().BlocksHits = false; break;
                // The button's own group shields it from the panel's group, so "ghost" then takes
                // away the panel alone.
                case "stubborn": button.SceneObject.Add<CanvasGroup>().IgnoresGroupsAbove = true; break;
                case "untouchable": button.IsHitTarget = false; break;
                case "hidden": panel.Active = front.SceneObject.Active = false; break;
            }
        var hits = new List<InterfaceHit>();
        InterfaceRay.FindAll(new(x, y), hits);
        Assert.Equal(expected, string.Join(' ', hits.ConvertAll(hit => hit.Object!.Name)));
        // The quick search for one hit has to agree with the full list, which is never empty here,
        // as "back" lies under every point tested.
        Assert.Equal(hits[0], InterfaceRay.FindFirst(new(x, y)));
    }

    [Fact]
    public void A_click_needs_press_and_release_on_the_same_thing()
    {
        Record("a", 100, 100, 100, 100);
        Record("b", 300, 100, 100, 100);
        _page.Click(150, 150);
        Assert.Equal("a down, a up, a click", PointerRecorder.Take());

        // A pointer that leaves and comes back still clicks; one that ends elsewhere does not.
        _page.Device.MoveMouse(new(150, 150));
        _page.Press();
        _page.MoveTo(155, 150);
        // The pointer is now over "b", so the release meets another thing than the press did, and
        // neither of them is clicked.
        _page.MoveTo(350, 150);
        _page.Release();
        Assert.DoesNotContain("click", PointerRecorder.Take());
    }

    /// <summary>A page that fades out lets the pointer through.</summary>
    [Theory]
    [InlineData(false, false, "a down, a up, a click")]
    [InlineData(true, false, "a down, a up")]
    [InlineData(false, true, "a down, a up")]
    public void A_thing_that_moves_away_under_the_pointer_is_clicked_unless_it_closes_or_changes_its_meaning(bool closes, bool isRenewed, string expected)
    {
        // The thing moves from 100 to 400 while the pointer rests at 150, so at the release it is
        // no longer below it. The release still reaches it in all three cases; the click is what
        // closing or renewing takes away.
        var thing = Record("a", 100, 100, 100, 100);
        var group = thing.SceneObject.Add<CanvasGroup>();
        _page.MoveTo(150, 150);
        _page.Press();
        ((RectTransform)thing.Transform).AnchoredPosition += new Vector2(300, 0);
        group.BlocksHits = !closes;
        if (isRenewed)
            _page.Pointers.Renew(thing.SceneObject);
        _page.Release();
        Assert.Equal(expected, PointerRecorder.Take());
    }

    /// <summary>The new thing lies beside the old one, and has moved below the pointer by now.</summary>
    [Theory]
    [InlineData("covered", 0.1, "old")]
    [InlineData("covered", 0.4, "new")]
    [InlineData("covered after the wheel", 0.1, "old")]
    [InlineData("covered while the hand goes on", 0.1, "")]
    [InlineData("gone", 0.1, "")]
    [InlineData("gone", 0.4, "new")]
    [InlineData("gone before", 0.1, "")]
    [InlineData("moved", 0.1, "old")]
    [InlineData("moved", 0.4, "new")]
    [InlineData("renewed", 0.1, "")]
    [InlineData("renewed", 0.4, "old")]
    [InlineData("clicked", 0.1, "")]
    [InlineData("clicked", 0.4, "")]
    [InlineData("clicked", 0.6, "new")]
    [InlineData("left", 0, "new")]
    public void A_press_is_for_the_thing_that_was_seen_there_a_moment_ago_or_has_no_effect(string what, double pause, string expected)
    {
        // "old" is added last and "new" starts beside it, from 200 to 300, so the pointer at 150
        // sees "old" until Cover runs.
        var next = Answer("new", 200);
        var old = Answer("old", 100);
        _page.MoveTo(150, 150);
        switch (what)
        {
            case "covered": Cover(); break;
            // The wheel was turned a whole second earlier, so it no longer explains the change
            // below the pointer, and the press still goes to "old".
            case "covered after the wheel":
                _page.Device.Scroll(new(0, 1));
                _page.Wait(1);
                Cover();
                break;
            case "covered while the hand goes on":
                Cover();
                // Widened so that it also lies below 550, where "old" never was: a press there
                // can't be meant for "old", and "new" came too recently.
                next.RectTransform.SizeDelta += new Vector2(500, 0);
                _page.Step();
                _page.MoveTo(550, 150);
                break;
            case "gone": old.SceneObject.Active = false; Cover(); break;
            case "gone before":
                // Gives the pointer a ground to see after "old" has gone. By the time of the press
                // the last thing seen there is that ground, so the press goes to nobody.
                _page.Add<Image>("land", 0, 0, 500, 500).Transform.SiblingIndex = 0;
                old.SceneObject.Active = false;
                _page.Wait(0.2);
                Cover();
                break;
            case "moved": old.RectTransform.AnchoredPosition += new Vector2(500, 0); Cover(); break;
            // The button stays where it is but means something else from now on, so an early press
            // is dropped instead of being given to it.
            case "renewed": _page.Pointers.Renew(old.SceneObject); break;
            // Here the player's own click brings the change. A second press after 0.4 s, as in a
            // double click, still does nothing; after 0.6 s it counts.
            case "clicked": old.Clicked += Cover; _page.Click(150, 150); break;
            // The pointer moves and the things stay, so a press counts at once.
            case "left": _page.MoveTo(250, 150); break;
        }
        // Drops what the case itself set off, such as the first click on "old".
        PointerRecorder.Take();
        _page.Wait(pause);
        _page.Press();
        _page.Release();
        Assert.Equal(expected, PointerRecorder.Take());

        // A press without effect does not influence the next one.
        _page.Wait(0.6);
        _page.Press();
        _page.Release();
        // After 0.6 s the press goes to what lies below the pointer now: "new", or the renewed
        // "old", which nothing has covered.
        Assert.Equal(what == "renewed" ? "old" : "new", PointerRecorder.Take());

        // Moves "new" to where "old" is and lifts it from the lowest place among its siblings, so
        // that it lies above "old", or above "land" where that was added.
        void Cover()
        {
            next.RectTransform.AnchoredPosition -= new Vector2(100, 0);
            next.Transform.SiblingIndex = 1;
        }

        Button Answer(string name, float x)
        {
            var thing = _page.Add<Image>(name, x, 100, 100, 100).SceneObject.Add<Button>();
            thing.Clicked += () => PointerRecorder.Events.Add(name);
            return thing;
        }
    }

    /// <summary>A box opens by itself over a control that the player is about to press.</summary>
    [Theory]
    [InlineData(false, false, 0.1, "")]
    [InlineData(false, true, 0.1, "")]
    [InlineData(false, false, 0.3, "a down, a up, a click")]
    [InlineData(false, true, 0.3, "a down, a up, a click")]
    [InlineData(true, false, 0.1, "")]
    [InlineData(true, true, 0.1, "")]
    public void A_box_that_has_just_opened_takes_no_press(bool wasFading, bool isFinger, double pause, string expected)
    {
        var box = _page.Add<CanvasGroup>("box", 0, 0, 500, 500);
        // The control becomes a child of the box, so it appears and takes hits together with it.
        Record("a", 100, 100, 100, 100).Transform.SetParent(box.Transform);
        (box.BlocksHits, box.SceneObject.Active) = (!wasFading, wasFading);
        // Lets the page see the box closed: either inactive, or still there but letting hits
        // through as it fades. Without this step there would be no opening to notice. Both ways of
        // opening hold back a press after 0.1 s.
        _page.Step();
        (box.BlocksHits, box.SceneObject.Active) = (true, true);
        _page.Wait(pause);
        Touch(isFinger, 0);
        Assert.Equal(expected, PointerRecorder.Take());
    }

    /// <summary>A mouse shows explanations without a press.</summary>
    [Theory]
    [InlineData(true, 0.8, false)]
    [InlineData(true, 0.2, true)]
    [InlineData(false, 0.8, true)]
    public void A_finger_that_rests_on_a_control_with_an_explanation_only_reads_it(bool isFinger, double seconds, bool isPressed)
    {
        // Names the control as one with an explanation. A finger resting on it for 0.8 s has read
        // that and must not click; 0.2 s is a tap, and the mouse clicks however long it is held.
        _page.Pointers.Explained = Record("a", 100, 100, 100, 100).SceneObject;
        Touch(isFinger, seconds);
        Assert.Equal(isPressed, PointerRecorder.Take().Contains("click", StringComparison.Ordinal));
    }

    /// <summary>
    /// Presses at (150, 150) for the given time, with the mouse or with a finger. The mouse has to
    /// be moved there first, while a finger brings its place along.
    /// </summary>
    private void Touch(bool isFinger, double seconds)
    {
        if (!isFinger)
        {
            _page.MoveTo(150, 150);
            _page.Press();
            _page.Wait(seconds);
            _page.Release();
            return;
        }
        _page.Device.TouchDown(7, new(150, 150));
        _page.Wait(seconds);
        // Makes sure that the page handles the touch before it ends, even when seconds is 0.
        _page.Step();
        _page.Device.TouchUp(7, new(150, 150));
        _page.Step();
    }

    [Fact]
    public void A_press_becomes_a_drag_past_the_threshold_and_then_does_not_click()
    {
        // The list has no button and the row has no drag handler, so a drag that starts on the row
        // goes to the list and a click to the row.
        var list = Record("list", 100, 100, 400, 400);
        var row = _page.Add<Image>("row", 0, 0, 400, 100, list.SceneObject);
        row.SceneObject.Add<Button>().Clicked += () => PointerRecorder.Events.Add("clicked");
        Assert.Equal(10, _page.Pointers.DragThreshold);

        _page.MoveTo(200, 150);
        _page.Press();
        // Nine units are below the threshold of ten, so nothing is noted yet.
        _page.MoveTo(209, 150);
        Assert.Equal("", PointerRecorder.Take());
        _page.MoveTo(211, 150);
        _page.MoveTo(215, 150);
        _page.Release();
        // At 211 the drag begins, and its first delta is 2, counted from the last move at 209 and
        // not from the press at 200; then 215 - 211 = 4. The row gets no click.
        Assert.Equal("list begin, list drag 2, list drag 4, list end", PointerRecorder.Take());

        // Five units stay below the threshold, so this is still a click.
        _page.MoveTo(200, 150);
        _page.Press();
        _page.MoveTo(205, 150);
        _page.Release();
        Assert.Equal("clicked", PointerRecorder.Take());
    }

    /// <summary>By then another row lies below the pointer.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void After_a_list_was_pulled_or_scrolled_its_rows_can_be_pressed_at_once(bool isPulled)
    {
        // "second" lies right below "first". Moved up by 80, it reaches from 80 to 180 and is then
        // under the pointer at 150.
        var rows = (PointerRecorder[])[Record("first", 100, 100, 100, 100), Record("second", 100, 0, 100, 100)];
        _page.MoveTo(150, 150);
        _page.Press();
        if (isPulled)
            _page.MoveTo(150, 230);
        _page.Release();
        // The wheel is turned after the release, with the pointer resting over the rows.
        if (!isPulled)
            _page.Device.Scroll(new(0, 1));
        _page.Step();
        // Stands in for the list that moves its rows. Unlike a thing that moves by itself, this
        // follows from the player's own pull or wheel, so the next press counts without a pause.
        foreach (var row in rows)
            ((RectTransform)row.Transform).AnchoredPosition += new Vector2(0, 80);
        PointerRecorder.Take();
        _page.Click(150, 150);
        Assert.Contains("second click", PointerRecorder.Take(), StringComparison.Ordinal);
    }

    [Fact]
    public void A_drag_stays_with_its_receiver_until_it_is_handed_over()
    {
        var first = Record("first", 100, 100, 200, 200);
        var second = Record("second", 400, 100, 200, 200);
        // Without the threshold, a move by a single unit begins the drag.
        first.Down = pointer => pointer.UsesDragThreshold = false;
        _page.MoveTo(150, 150);
        _page.Press();
        _page.MoveTo(151, 150);
        // The pointer is over "second" now, but the drag stays with "first", which gets the whole
        // 299.
        _page.MoveTo(450, 150);
        Assert.Equal("first down, first begin, first drag 1, first drag 299", PointerRecorder.Take());

        first.Dragged = pointer => pointer.HandDragTo(second.SceneObject);
        _page.MoveTo(455, 150);
        _page.MoveTo(456, 150);
        _page.Release();
        // "first" still notes the move in which it hands over, and "second" gets a begin and the
        // same delta of 5. After that the end goes to "second", while the release goes to "first",
        // which took the press.
        Assert.Equal("first drag 5, second begin, second drag 5, second drag 1, first up, second end", PointerRecorder.Take());

        // Handing over as early as the begin means that "first" gets no drag at all.
        first.Began = first.Dragged;
        _page.MoveTo(150, 150);
        _page.Press();
        _page.MoveTo(155, 150);
        Assert.Equal("first down, first begin, second begin, second drag 5", PointerRecorder.Take());
    }

    [Fact]
    public void A_handler_of_the_press_may_choose_the_object_that_is_clicked()
    {
        var icon = Record("icon", 400, 100, 20, 20);
        // The icon lies far from the pointer, yet it gets the release and the click, as these go
        // to the targets set here and not to what is below.
        Record("map", 100, 100, 200, 200).Down = pointer =>
        {
            pointer.PressTarget = icon.SceneObject;
            pointer.ClickTarget = icon.SceneObject;
        };
        _page.Click(150, 150);
        Assert.Equal("map down, icon up, icon click", PointerRecorder.Take());
    }

    [Fact]
    public void Enter_and_exit_follow_the_pointer_also_while_it_is_pressed()
    {
        var outer = Record("outer", 100, 100, 200, 200);
        // Covers 100 to 150 within the outer one, so (120, 120) is in both and (250, 250) in the
        // outer one alone.
        var inner = _page.Add<Image>("inner", 0, 0, 50, 50, outer.SceneObject).SceneObject.Add<PointerRecorder>();
        outer.TellsHover = inner.TellsHover = true;
        // Takes away the receiver of the drag, so that moving while pressed adds no drag events to
        // the list.
        outer.Down = inner.Down = pointer => pointer.DragTarget = null;
        _page.MoveTo(120, 120);
        Assert.Equal("outer enter, inner enter", PointerRecorder.Take());
        _page.Press();
        _page.MoveTo(250, 250);
        _page.MoveTo(10, 10);
        _page.MoveTo(120, 120);
        // Leaving goes from the inner to the outer one and entering the other way round, also with
        // the button held down. The press itself goes to the inner one alone.
        Assert.Equal("inner down, inner exit, outer exit, outer enter, inner enter", PointerRecorder.Take());
    }

    [Fact]
    public void Fingers_press_independently_and_a_window_without_focus_gets_no_click()
    {
        Record("a", 100, 100, 100, 100);
        Record("b", 300, 100, 100, 100);
        _page.Device.TouchDown(7, new(150, 150));
        _page.Device.TouchDown(8, new(350, 150));
        _page.Step();
        _page.Device.TouchUp(8, new(350, 150));
        // A cancelled touch ends with a release but without a click, while the other finger clicks
        // as usual.
        _page.Device.TouchCancel(7);
        _page.Step();
        Assert.Equal("a down, b down, a up, b up, b click", PointerRecorder.Take());

        _page.MoveTo(150, 150);
        _page.Press();
        // The mouse button is still held here; losing the focus ends the press like a cancelled
        // touch, with no click.
        _page.Device.Focus(false);
        _page.Step();
        _page.Step();
        Assert.Equal("a down, a up", PointerRecorder.Take());
    }

    /// <summary>The second finger touches the button before the first click, or right after it.</summary>
    [Theory]
    [InlineData(true, false, 2)]
    [InlineData(false, false, 1)]
    [InlineData(false, true, 1)]
    public void Two_fingers_on_a_button_click_once_unless_it_is_for_many(bool isForMany, bool comesLate, int expected)
    {
        var clicks = 0;
        _page.Add<Image>("a", 100, 100, 200, 100).SceneObject.Add(new Button { IsForMany = isForMany }).Clicked += () => clicks++;
        _page.Wait(0.5);
        _page.Device.TouchDown(7, new(120, 150));
        // A late second finger comes down after the first has been lifted and handled. Otherwise
        // both are down before the page takes its next step.
        if (comesLate)
            _page.Step();
        else
            _page.Device.TouchDown(8, new(280, 150));
        _page.Step();
        _page.Device.TouchUp(7, new(120, 150));
        _page.Step();
        if (comesLate)
            _page.Device.TouchDown(8, new(280, 150));
        _page.Step();
        _page.Device.TouchUp(8, new(280, 150));
        _page.Step();
        // A button for many counts both fingers. Any other one clicks once, whether the fingers
        // overlap or follow each other at once.
        Assert.Equal(expected, clicks);
    }

    [Fact]
    public void A_press_selects_the_control_below_it_or_none()
    {
        var button = _page.Add<Image>("button", 100, 100, 100, 100).SceneObject;
        button.Add<Button>();
        // The label is hit first but is no control, so the press has to look further up to find
        // the button.
        _page.Add<Image>("label", 0, 0, 50, 50, button);
        _page.Click(120, 120);
        Assert.Same(button, _page.Pointers.Selected);
        Assert.True(_page.Pointers.IsSelectedWithin(_page.Root));
        _page.Click(900, 900);
        Assert.Null(_page.Pointers.Selected);
        // A destroyed object must not stay selected, so the property gives null without another
        // press.
        _page.Pointers.Selected = button;
        button.Destroy();
        Assert.Null(_page.Pointers.Selected);
    }

    /// <summary>
    /// Adds an image to be hit and a recorder on the same object, which notes what reaches it.
    /// </summary>
    private PointerRecorder Record(string name, float x, float y, float width, float height) =>
        _page.Add<Image>(name, x, y, width, height).SceneObject.Add<PointerRecorder>();

    [Fact]
    public void A_press_on_the_background_of_a_pop_up_keeps_it_selected()
    {
        // Covers 100 to 500 both ways, with the row from 120 to 220 and 120 to 170. So (400, 400)
        // is its bare ground and (800, 400) lies outside it.
        var popUp = _page.Add<Image>("pop-up", 100, 100, 400, 400);
        popUp.SceneObject.Add<SelectionGround>();
        var row = _page.Add<Button>("row", 20, 20, 100, 50, popUp.SceneObject);
        row.SceneObject.Add<Image>();
        _page.Click(150, 140);
        Assert.Same(row.SceneObject, _page.Pointers.Selected);
        _page.Click(400, 400);
        Assert.True(_page.Pointers.IsSelectedWithin(popUp.SceneObject));
        // The veil lies over everything and is itself a button, yet a click on it keeps the
        // selection, because of its SelectionKeeper.
        var veil = _page.Add<Button>("veil", 0, 0, 1000, 1000).SceneObject;
        veil.Add<Image>();
        veil.Add<SelectionKeeper>();
        _page.Click(800, 400);
        Assert.True(_page.Pointers.IsSelectedWithin(popUp.SceneObject));
        veil.Destroy();
        // Waits until a press counts again at a place that was clicked just before and has changed
        // since, as in the "clicked" cases above.
        _page.Wait(0.6);
        _page.Click(800, 400);
        Assert.Null(_page.Pointers.Selected);
    }

    [Fact]
    public void A_canvas_inside_another_keeps_its_place_in_the_order_and_that_ones_groups_and_masks()
    {
        // The holder masks everything beyond 500, while the dialog in the inner canvas reaches
        // from 100 to 900. The page is added last and covers the whole screen, so it is what a
        // point meets wherever the dialog is below it, cut off or let through.
        var holder = _page.Add<CanvasGroup>("holder", 0, 0, 500, 500).SceneObject;
        holder.Add<RectMask>();
        var inner = _page.Add<Canvas>("inner", 0, 0, 1000, 1000, holder);
        var dialog = _page.Add<Image>("dialog", 100, 100, 800, 100, inner.SceneObject);
        var page = _page.Add<Image>("page", 0, 0, 1920, 1080);
        _page.Step();

        Assert.Equal(dialog, InterfaceRay.FindFirst(new(150, 150)).Graphic);
        // The inner canvas can go below the page that surrounds its holder, and back above it, by
        // its order alone.
        inner.SortOrder = -1;
        Assert.Equal(page, InterfaceRay.FindFirst(new(150, 150)).Graphic);
        inner.SortOrder = 10;
        Assert.Equal(dialog, InterfaceRay.FindFirst(new(150, 150)).Graphic);
        // Within the dialog, but beyond the mask of the holder: that mask also holds for the
        // canvas inside.
        Assert.Equal(page, InterfaceRay.FindFirst(new(600, 150)).Graphic);
        // The rectangle is the whole one, 800 wide, and is not cut to what the mask shows.
        Assert.Equal(new Rect(100, 100, 800, 100), inner.ScreenRect(dialog.RectTransform));
        // The lower left corner on the screen has to come out as the corner of the dialog's own
        // rectangle.
        Assert.True(inner.ScreenToLocal(dialog.RectTransform, new(100, 100), out var local) && local == dialog.RectTransform.Rect.Min);
        // Switches off hits in a group outside the inner canvas, which has to obey it as well.
        holder.Get<CanvasGroup>()!.BlocksHits = false;
        Assert.Equal(page, InterfaceRay.FindFirst(new(150, 150)).Graphic);
    }
}
