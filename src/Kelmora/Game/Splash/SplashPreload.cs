using Kelmora.Terrain;

namespace Kelmora;

/// <summary>Starts to load the land and its textures before the game scene needs them.</summary>
public sealed class SplashPreload : Component
{
    public HTerrainData? TerrainData;
    public HTerrainBakedLayers? BakedLayers;

    /// <summary>The current step of the loading. A negative value delays the first step by as many frames.</summary>
    public int LoadCounter;

    protected override void OnFrame()
    {
        switch (LoadCounter)
        {
            case < 0:
                LoadCounter++;
                break;
            case 0:
                BakedLayers?.RequireAlbedoHeightArray(true);
                LoadCounter = 1;
                break;
            case 1 when SplashScreen.Instance is { CanExpensiveLoad: true } splash && splash.IsAlive():
                LoadCounter = 2;
                splash.BeginLoadScene();
                break;
            case 2:
                LoadCounter = 3;
                TerrainData?.RequireLoaded();
                break;
        }
    }
}
