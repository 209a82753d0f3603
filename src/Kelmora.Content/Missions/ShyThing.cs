using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Content.Missions;

/// <summary>
/// A thing that runs to another place each time a soldier reaches for it, until it has no place left.
/// </summary>
internal sealed class ShyThing : MissionThing
{
    private const float Speed = 7;

    public required Vector3[] Escapes;

    private int _escaped;

    private bool IsRunning => Vector3.DistanceSquared(Transform.Position, GetPlace()) > 0.01f;

    protected override void Try(MonoEntity source, TaskInteract task)
    {
        if (_escaped == Escapes.Length)
        {
            Use();
            return;
        }
        if (!IsRunning)
        {
            _escaped++;
            Sound_Interact.Begin().SetPosition(Position).Play();
        }
        Hold(task);
    }

    protected override void OnFrame()
    {
        if (!IsRunning)
            return;
        var way = GetPlace() - Transform.Position;
        Transform.Position += way * MathF.Min(1, Speed * Clock.FrameTime / way.Length());
    }

    private Vector3 GetPlace() => _escaped == 0 ? Transform.Position : Escapes[_escaped - 1];
}
