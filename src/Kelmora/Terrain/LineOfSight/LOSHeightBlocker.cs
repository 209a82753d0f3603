namespace Kelmora.Terrain;

/// <summary>A wall that hides what lies behind it while it is on. When it was moved, it has to be switched off and on again.</summary>
public sealed class LOSHeightBlocker : Component
{
    [NotAuthored] public LOSSystem? LOSSystem;

    /// <summary>The height above the object, in metres.</summary>
    public float Height = 2;

    /// <summary>The area that the wall covers, in the object's own space.</summary>
    public Rect Range = new(-1, -1, 2, 2);

    private LOSSystem.HeightBlocker _data;
    private Routine? _waiting;

    public void RegisterToLOSSystem(LOSSystem? los)
    {
        if (los is null)
            return;
        if (!los.IsInitialised)
        {
            _waiting = Run(RegisterWhenReady(los));
            return;
        }
        LOSSystem = los;
        _data.PositionG = ToG(Transform.PointToWorld(new Vector3(Range.X + Range.Width / 2, 0, Range.Y + Range.Height / 2)));
        _data.XDimensionG = ToG(Transform.VectorToWorld(new Vector3(Range.Width / 2, 0, 0)));
        _data.ZDimensionG = ToG(Transform.VectorToWorld(new Vector3(0, 0, Range.Height / 2)));
        _data.HeightG = LOSSystem.WorldToLosAltitude(Transform.Position.Y + Height);
        los.RegisterBlocker(ref _data, true);
    }

    public IEnumerator<Wait> RegisterWhenReady(LOSSystem los)
    {
        while (!los.IsInitialised)
            yield return Wait.Frame;
        RegisterToLOSSystem(los);
    }

    protected override void OnEnable() => RegisterToLOSSystem(GetAbove<ILOSSystemContainer>()?.LOSSystem);

    protected override void OnDisable()
    {
        _waiting?.Stop();
        _waiting = null;
        LOSSystem?.RegisterBlocker(ref _data, false);
        LOSSystem = null;
    }

    private static Int2 ToG(Vector3 place) =>
        new((int)MathF.Round(place.X * LOSSystem.Granularity), (int)MathF.Round(place.Z * LOSSystem.Granularity));
}
