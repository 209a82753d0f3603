namespace Kelmora.Engine.Tests;

public class TurnTests
{
    [Theory]
    [InlineData(0, 90, 0, 1, 0, 0)]
    [InlineData(90, 0, 0, 0, -1, 0)]
    [InlineData(30, 0, 77, 0, -0.5f, 0.8660254f)]
    [InlineData(0, -45, 0, -0.7071068f, 0, 0.7071068f)]
    public void Positive_yaw_takes_forward_to_the_right_and_positive_pitch_takes_it_down(float pitch, float yaw, float roll, float x, float y, float z) =>
        AssertNear(new(x, y, z), Turn.Euler(pitch, yaw, roll).Rotate(Vector3.UnitZ));

    [Fact]
    public void Looking_somewhere_points_forward_there_and_keeps_up_upright()
    {
        Vector3[] directions = [new(1, 0, 0), new(-3, 2, 1), new(0, 0, -5), new(0, 1, 0), new(0, -7, 0), new(1e-3f, 4, 0)];
        foreach (var direction in directions)
        {
            var turn = Turn.Look(direction);
            AssertNear(direction.Unit(), turn.Rotate(Vector3.UnitZ));
            Expect.More(turn.Rotate(Vector3.UnitY).Y, -1e-3f);
            Assert.Equal(0, turn.Rotate(Vector3.UnitX).Y, 1e-4f);
        }
        Assert.Equal(Quaternion.Identity, Turn.Look(default));
    }

    [Fact]
    public void Angles_give_the_turn_back()
    {
        Chance.Seed(3);
        for (var i = 0; i < 200; i++)
        {
            var pitch = i % 10 == 0 ? 90 : Chance.Range(0, 360);
            var turn = Turn.Euler(pitch, Chance.Range(0, 360), Chance.Range(0, 360));
            Assert.InRange(Turn.Between(turn, Turn.Euler(Turn.Angles(turn))), 0, 0.2f);
        }
    }

    internal static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"{actual} is not {expected}.");
}
