/*
 * Checks what Template.Instantiate copies, what it redirects and what it leaves out. Build() makes
 * a small tree of two Part components, whose fields cover references, collections, plain objects,
 * delegates and values with or without the authoring attributes. The tests fill these fields, make
 * a copy and compare it with the source, which must stay unchanged. References to something inside
 * the tree must lead to its counterpart in the copy, while those to something outside stay as they
 * are.
 */
namespace Kelmora.Engine.Tests;

public sealed class TemplateTests : IDisposable
{
    private readonly TestWorld _world = new();

    public void Dispose() => _world.Dispose();

    private interface IAim
    {
        string Name { get; }
    }

    private sealed class Stats
    {
        public int Health;
        public string Title { get; init; } = "";
        public Part? Owner;
        public Stats? Self;
        /// <summary>
        /// A copy ends up with null here, not with the initializer's list, whereas Part.Watchers is
        /// an empty list in a copied component.
        /// </summary>
        [NotAuthored] public List<int>? Cache = [1];
    }

    private record struct Link(string Label, Part Target, int[] Weights);

    private sealed class Ore : Asset;

    private class Body : Component
    {
        /// <summary>
        /// A private field of a base class is copied because of the attribute; _hits has none and
        /// starts at 0 in the copy.
        /// </summary>
        [Authored] private float _weight;
        private int _hits;

        public float Weight { get => _weight; set => _weight = value; }
        public int Hits { get => _hits; set => _hits = value; }
    }

    private sealed class Part : Body, IAim
    {
        public Part? Friend;
        public SceneObject? Place;
        public Transform? Hand;
        public IAim? Aim;
        public Ore? Ore;
        public Stats? Stats;
        public readonly List<Part> Friends = [];
        public Link[] Links = [];
        public int[,] Grid = new int[2, 2];
        public Dictionary<Part, string> Names = [];
        public HashSet<Part> Known = [];
        public Action? Clicked;
        /// <summary>
        /// A property of a component needs the attribute to be copied, so Runs is left out.
        /// Stats.Title, in a plain class, is copied without it.
        /// </summary>
        [Authored] public int Level { get; set; }
        public int Runs { get; set; }
        [NotAuthored] public List<int> Watchers = [];
        public string Said = "";

        public void Say() => Said += Name;
    }

    /// <summary>
    /// Without a parent the tree stands in no scene and serves as a template; with a parent in a
    /// scene it is live.
    /// </summary>
    private static (Part Root, Part Child) Build(SceneObject? parent = null)
    {
        var root = new SceneObject("Root", parent) { Layer = 3 }.Add<Part>();
        var child = new SceneObject("Child", root.SceneObject) { Active = false }.Add<Part>();
        root.Transform.LocalPosition = new Vector3(1, 2, 3);
        child.Transform.LocalScale = new Vector3(2);
        return (root, child);
    }

    [Fact]
    public void References_in_the_tree_point_into_the_copy_and_others_stay()
    {
        var (root, child) = Build();
        var outside = new SceneObject("outside").Add<Part>();
        var ore = new Ore { Name = "ore" };
        (root.Friend, root.Place, root.Hand, root.Aim, root.Ore) = (child, child.SceneObject, child.Transform, child, ore);
        // One entry inside the tree and one outside, to show that the choice is made for each
        // element.
        root.Friends.AddRange([child, outside]);
        root.Links = [new Link("a", child, [1, 2])];
        root.Names[child] = "child";
        root.Known.Add(child);
        child.Friend = root;

        var copy = Template.Instantiate(root);
        var copyChild = copy.Transform[0].SceneObject.Get<Part>()!;

        Assert.NotSame(child, copyChild);
        Assert.Same(copyChild, copy.Friend);
        Assert.Same(copyChild.SceneObject, copy.Place);
        Assert.Same(copyChild.Transform, copy.Hand);
        Assert.Same(copyChild, copy.Aim);
        Assert.Same(ore, copy.Ore);
        Assert.Equal([copyChild, outside], copy.Friends);
        Assert.Same(copyChild, copy.Links[0].Target);
        // The lookup uses the new key, so the entry must be filed under the copied child and not
        // just carried over.
        Assert.Equal("child", copy.Names[copyChild]);
        Assert.Contains(copyChild, copy.Known);
        Assert.Same(copy, copyChild.Friend);
        // The source must keep its own references, also inside an array of structs.
        Assert.Same(child, root.Links[0].Target);
        Assert.Equal([child, outside], root.Friends);
    }

    [Fact]
    public void Authored_data_is_copied_deeply_and_the_rest_starts_afresh()
    {
        var (root, child) = Build(_world.Scene.Add("parent"));
        root.Stats = new Stats { Health = 5, Title = "boss", Owner = child };
        // A reference to itself and a second owner: the copying must end, and must make one Stats
        // for the whole copy instead of one for each reference.
        root.Stats.Self = root.Stats;
        child.Stats = root.Stats;
        (root.Weight, root.Hits, root.Level, root.Runs) = (2.5f, 7, 4, 9);
        root.Links = [new Link("a", child, [1, 2])];
        root.Grid[1, 1] = 6;
        root.Watchers.Add(1);

        var copy = Template.Instantiate(root);

        // Weight and Level are authored and keep 2.5 and 4; Hits and Runs are not, and drop from 7
        // and 9 to 0.
        Assert.Equal((2.5f, 0, 4, 0), (copy.Weight, copy.Hits, copy.Level, copy.Runs));
        Assert.Empty(copy.Watchers);
        Assert.Equal((5, "boss"), (copy.Stats!.Health, copy.Stats.Title));
        Assert.Same(copy.Transform[0], copy.Stats.Owner!.Transform);
        Assert.Same(copy.Stats, copy.Stats.Self);
        Assert.Same(copy.Stats, copy.Transform[0].SceneObject.Get<Part>()!.Stats);
        Assert.Null(copy.Stats.Cache);
        // Writing to the copy shows whether the object, the nested array and the grid are separate
        // from the source's, which must still hold 5, 1 and 6.
        copy.Stats.Health = copy.Links[0].Weights[0] = copy.Grid[1, 1] = 0;
        Assert.Equal((5, 1, 6), (root.Stats.Health, root.Links[0].Weights[0], root.Grid[1, 1]));
    }

    [Fact]
    public void A_template_whose_copies_would_lack_a_value_is_an_error_that_names_the_property()
    {
        var (root, child) = Build();
        // In the test above, a live object has a value in Runs and the copy silently lacks it.
        // This tree stands in no scene, and there the same loss is an error.
        child.Runs = 9;

        var error = Assert.Throws<InvalidOperationException>(() => Template.Instantiate(root));
        Assert.Contains("\"Child\" has a value in Part.Runs", error.Message);

        // The default value is no loss, so the template can be copied again.
        child.Runs = 0;
        Assert.Equal(0, Template.Instantiate(root).Runs);
    }

    [Fact]
    public void Calls_into_the_tree_lead_into_the_copy()
    {
        var (root, child) = Build();
        var said = new List<string>();
        // Two kinds of target: a method bound to the child, and a lambda that holds the child in
        // its closure.
        root.Clicked = child.Say;
        root.Clicked += () => said.Add(child.Name);

        var copy = Template.Instantiate(root);
        var copyChild = copy.Transform[0].SceneObject.Get<Part>()!;
        // Renamed after the copying, so "Twin" can only come from the copied child, read at the
        // time of the call.
        copyChild.Name = "Twin";
        copy.Clicked!();

        Assert.Equal(("", "Twin"), (child.Said, copyChild.Said));
        // The lambda's child was exchanged for the copy's, but it still writes to the list of this
        // test.
        Assert.Equal(["Twin"], said);
    }

    [Fact]
    public void A_copy_keeps_name_place_layer_and_switches()
    {
        var parent = _world.Scene.Add("parent");
        parent.Transform.LocalPosition = Vector3.UnitX;
        parent.Layer = 8;
        var (root, child) = Build();
        child.Enabled = false;

        var copy = Template.Instantiate(root.SceneObject, parent);
        var layered = Template.Instantiate(root.SceneObject, parent, takeParentLayer: true);

        // The local place is kept under the new parent: (1, 0, 0) + (1, 2, 3) gives (2, 2, 3). The
        // layer stays 3 although the parent has 8.
        Assert.Equal(("Root", 3, new Vector3(2, 2, 3)), (copy.Name, copy.Layer, copy.Transform.Position));
        Assert.Equal((new Vector3(2), false, false),
            (copy.Transform[0].LocalScale, copy.Transform[0].SceneObject.Active, copy.Transform[0].SceneObject.Get<Part>()!.Enabled));
        // With takeParentLayer the children change as well, not just the root of the copy.
        Assert.Equal((8, 8), (layered.Layer, layered.Transform[0].SceneObject.Layer));
        Assert.True(root.SceneObject.IsTemplate);
        Assert.False(copy.IsTemplate);
    }

    [Fact]
    public void A_copy_made_asleep_can_be_set_up_before_it_wakes_under_its_parent()
    {
        var source = _world.Add<Recorder>("source");
        var parent = _world.Scene.Add("parent");
        Recorder.Do = null;
        Recorder.Take();

        var copy = Template.Instantiate(source, parent, active: false);
        _world.Step();
        // The only "construct" is the copy, which exists but gets no call while it is inactive;
        // the other calls are the source's.
        Assert.Equal("construct, first source, frame source, after source", Recorder.Take());
        copy.Name = "copy";
        // Runs within "create" and "enable", so the parent must already be in place when the copy
        // wakes.
        Recorder.Do = (recorder, _) => Assert.Same(parent.Transform, recorder.Transform.Parent);
        copy.SceneObject.Active = true;

        Assert.Equal("create copy, enable copy", Recorder.Take());
        // The action is static and would otherwise run in later tests too.
        Recorder.Do = null;
        Assert.Empty(_world.Log.Errors);
    }
}
