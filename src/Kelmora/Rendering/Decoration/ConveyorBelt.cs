namespace Kelmora.Rendering;

/// <summary>Moves the objects below it along, and back to the start.</summary>
public sealed class ConveyorBelt : Component
{
    /// <summary>The length of the belt along X, after which objects start again.</summary>
    public float Width = 24.27252f;

    private Vector3[] _positions = [];

    protected override void OnFirstFrame()
    {
        _positions = new Vector3[Transform.ChildCount];
        for (var i = 0; i < _positions.Length; i++)
            _positions[i] = Transform[i].LocalPosition;
    }

    protected override void OnAfterFrame()
    {
        for (var i = 0; i < _positions.Length && i < Transform.ChildCount; i++)
        {
            var along = _positions[i].X + Clock.Now;
            Transform[i].LocalPosition = _positions[i] with { X = (float)(along - Width * Math.Floor(along / Width)) };
        }
    }
}
