namespace Kelmora.Rendering;

/// <summary>Carries the things below it along, and round to the start again.</summary>
public sealed class ConveyorBelt : Component
{
    /// <summary>Where it starts over, along x.</summary>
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
