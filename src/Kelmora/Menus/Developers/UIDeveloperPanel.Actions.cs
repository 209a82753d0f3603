/*
 * Carries out the clicks on the developer panel against the running game. Calls go through
 * null-conditional access, so without a game they have no target and are skipped. Two actions
 * remember something between clicks: qualityId holds the place in the material list, and _ffMod
 * holds the running time modifier.
 */
using Kelmora.Bases;

namespace Kelmora.Menus;

// The actions of the panel's buttons.
partial class UIDeveloperPanel
{
    private const float FastForward = 10;
    private const float FastForwardEase = 0.05f;

    public void SetDevMode(bool enable) => Game.Instance?.SetDebugMode(enable).Forget();

    public void HealPlayer() => World?.Soldier?.ForceFullHP();

    public void SaveGame() => Game.Instance?.SaveGame();

    public void LoadGame() => Game.Instance?.LoadGame().Forget();

    public void UnlockAll()
    {
        Unlock(Play?.BuildingTypes);
        Unlock(Play?.BuildingTypes_Others);
    }

    /// <summary>Draws the land with the next replacement material.</summary>
    public void ToggleQuality()
    {
        if (ReplacementMaterials.Length == 0)
            return;
        // Steps before it applies, so from index 0 the first click shows material 1; with three
        // materials, index 2 wraps to 0.
        qualityId = (qualityId + 1) % ReplacementMaterials.Length;
        World?.TerrainVisuals?.OverwriteTerrainMaterial(ReplacementMaterials[qualityId]);
    }

    /// <summary>Simulates an absence of one hour.</summary>
    public void IdleSim1h() => Play?.RewindSimTime(TimeSpan.FromHours(1));

    public void SetFastForward(bool enable)
    {
        // Beginning twice would overwrite the handle in _ffMod, which is needed to end the first
        // modifier.
        if (enable == _ffMod.IsValid)
            return;
        if (enable)
            _ffMod = Play?.TimeScale?.BeginTimeModifier(FastForward, float.MaxValue, FastForwardEase, FastForwardEase) ?? default;
        else
            _ffMod.Dispose();
    }

    private static void Unlock(BuildingFilter? buildings)
    {
        if (buildings is null || Play?.PlayRegistry is not { } registry)
            return;
        foreach (var building in buildings)
            if (building.Type is { } type)
                registry.SetIsUnlocked(type, true);
    }
}
