/*
 * Checks how local and world places are converted under a parent that is moved, turned and scaled,
 * and how paths of names are resolved. The constructor gives the shared parent all three changes,
 * so that an error in the order of scaling, turning and moving shows up in the results. The
 * objects stand in no scene, and no frame is run.
 */
namespace Kelmora.Engine.Tests;

public class TransformTests
{
    private readonly SceneObject _parent = new("parent");

    public TransformTests()
    {
        _parent.Transform.LocalPosition = new(10, -2, 3);
        _parent.Transform.LocalRotation = Turn.Euler(20, 130, 5);
        _parent.Transform.LocalScale = new(2);
    }

    [Fact]
    public void A_place_in_the_world_is_kept_whatever_the_parents_are()
    {
        var child = new SceneObject("child", _parent).Transform;
        var turn = Turn.Euler(10, 20, 30);
        child.Position = new(1, 2, 3);
        child.Rotation = turn;
        AssertNear(new(1, 2, 3), child.Position);
        Assert.InRange(Turn.Between(turn, child.Rotation), 0, 0.1f);
        // The child's own scale is 1, so the parent's scale of 2 makes one local unit two units
        // long in the world.
        AssertNear(new Vector3(1, 2, 3) + turn.Rotate(new(0, 0, 2)), child.PointToWorld(Vector3.UnitZ));
        AssertNear(Vector3.UnitZ, child.PointToLocal(child.PointToWorld(Vector3.UnitZ)));

        // The child keeps its local place and moves along: 2 + 5 gives a height of 7.
        _parent.Transform.LocalPosition += new Vector3(0, 5, 0);
        AssertNear(new(1, 7, 3), child.Position);
    }

    [Fact]
    public void A_change_of_parent_keeps_the_local_place_or_the_place_in_the_world()
    {
        var near = new SceneObject("near").Transform;
        near.LocalPosition = new(4, 5, 6);
        near.SetParent(_parent.Transform);
        Assert.Equal(new(4, 5, 6), near.LocalPosition);

        var far = new SceneObject("far").Transform;
        far.LocalPosition = new(4, 5, 6);
        far.LocalRotation = Turn.Euler(0, 90, 0);
        // A corner away from the origin moves if the place, the turn or the scale is wrong, so one
        // point checks them together.
        var corner = far.PointToWorld(Vector3.One);
        far.SetParent(_parent.Transform, keepWorldPlace: true);
        AssertNear(corner, far.PointToWorld(Vector3.One));
        // "near" joined first and has index 0.
        Assert.Equal(1, far.SiblingIndex);
    }

    [Fact]
    public void A_child_that_joins_a_parent_of_no_size_is_there_when_the_parent_grows()
    {
        // With a scale of zero, no local place can be worked out from the world place. The child
        // must still get finite values: it sits at the parent's origin with a local scale of 1.
        _parent.Transform.LocalScale = default;
        var child = new SceneObject("child").Transform;
        child.SetParent(_parent.Transform, keepWorldPlace: true);
        _parent.Transform.LocalScale = Vector3.One;
        AssertNear(_parent.Transform.Position, child.Position);
        AssertNear(Vector3.One, child.WorldScale);
    }

    [Theory]
    [InlineData("", "parent")]
    [InlineData("Body", "Body")]
    [InlineData("Body/Head", "Head")]
    [InlineData("Bod", null)]
    [InlineData("Body/Head/Hat", null)]
    [InlineData("Head", null)]
    public void A_path_of_names_leads_to_an_object_below(string path, string? found)
    {
        // An empty path gives the object itself. Each part must match a whole name one level
        // further down, so neither "Bod" nor "Head" alone is found.
        _ = new SceneObject("Head", new SceneObject("Body", _parent));
        Assert.Equal(found, _parent.Transform.Find(path)?.Name);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) => TurnTests.AssertNear(expected, actual);
}
