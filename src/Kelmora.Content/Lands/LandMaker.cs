using Kelmora.Terrain;

namespace Kelmora.Content.Lands;

/// <summary>Makes a terrain out of its plan: the wild land, and over it all edits.</summary>
public static class LandMaker
{
    public static HTerrainData Make(LandPlan plan)
    {
        var wild = new WildLand(plan);
        var land = new HTerrainDataLayer { Name = "Land in the making", SourceData = wild.Make() };
        land.RequireLoaded();
        new LandEdits(plan, wild).Build(land).ApplyEffectors();
        LooseGround.Settle(land.HeightMap);

        var terrain = new HTerrainData { Data = "" };
        terrain.Initialise(land.Size, land.Scale);
        terrain.CopyHeightmapFrom(land, new RectInt(0, 0, land.Width, land.Height));
        terrain.LoadFinalize();
        terrain.Save();
        return terrain;
    }
}
