namespace Kelmora.Terrain;

/// <summary>A terrain that nobody authored: flat, and there for as long as the run lasts.</summary>
public sealed class HTSystemBasic : HTerrainSystem
{
    public Int2 InitialSize = new(128, 128);

    protected override void OnLoad()
    {
        if (IsLoaded && Size == InitialSize)
            return;
        Initialise(InitialSize, 2);
        NotifyTerrainChanged();
    }

    protected override void OnUnload() => Dispose();
}
