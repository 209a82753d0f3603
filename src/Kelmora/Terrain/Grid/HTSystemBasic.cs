namespace Kelmora.Terrain;

/// <summary>A flat terrain without stored data. It lasts until the run of the game ends.</summary>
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
