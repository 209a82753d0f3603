using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Rendering;

namespace Kelmora.Hud;

/// <summary>
/// Shows the health of the hero or of the selected entity. In a base with free ground, also has the buttons for what can be built
/// there.
/// </summary>
public sealed class UIStatusBar : UIPlayComponent
{
    private const string BuildingArea = "Building";
    private const string TurretArea = "Turret";

    /// <summary>Texts for authors. The bar itself only shows the <see cref="HPPanel"/>.</summary>
    public DynamicText DynamicText = new();

    public UIHPPanel? HPPanel;
    public CrossSceneReference<UIBuildPanel>? BuildStructuresPanel;
    public CrossSceneReference<UIBuildPanel>? BuildTurretsPanel;
    public Button? BuildStructuresButton;
    public Button? BuildTurretsButton;

    // Kept, because panels compare the list by reference.
    private EBuilding[]? _buildables;

    public MonoEntity? Entity { get; set; }

    public void SelectHero()
    {
        if (World is not { Soldier: { } hero } world)
            return;
        world.Selection?.SelectEntity(hero, append: false);
        Play!.FollowSquad();
    }

    public void OpenBuildStructures() => ToggleBuildMenu(BuildStructuresPanel, GetBuildables()).Forget();
    public void OpenBuildTurrets() => ToggleBuildMenu(BuildTurretsPanel, Play?.TurretTypes).Forget();

    public IReadOnlyList<EBuilding> GetBuildables() => _buildables ??= [.. Play?.BuildingTypes_Others?.Buildings ?? []];

    protected override void OnAfterFrame()
    {
        var shown = World?.Selection?.GetHeroEntity() is { } selected and IEntityHitPoints { MaxHitPoints: > 0 } ? selected : World?.Soldier;
        if (HPPanel is not null && !ReferenceEquals(HPPanel.Entity, shown))
            HPPanel.Begin(shown);

        var (structures, turrets) = (false, false);
        if (PlayUI is { ViewMode: UIPlay.ViewModes.Base } && Play?.PlacementManager is { } placement)
            for (var i = 0; i < placement.BuildAreas.Count; i++)
            {
                var area = placement.BuildAreas[i];
                if (area.BaseSegment is { } segment && !ReferenceEquals(segment, PlayUI.ActiveSegment))
                    continue;
                var keyword = area.Keyword;
                structures |= keyword is "" or BuildingArea;
                turrets |= keyword is "" or TurretArea;
            }
        if (BuildStructuresButton is not null)
            BuildStructuresButton.SceneObject.Active = structures;
        if (BuildTurretsButton is not null)
            BuildTurretsButton.SceneObject.Active = turrets;
    }

    private static async ValueTask ToggleBuildMenu(CrossSceneReference<UIBuildPanel>? reference, IReadOnlyList<EBuilding>? filter)
    {
        if (filter is null || reference is null || await reference is not { } panel)
            return;
        if (panel.IsActive && ReferenceEquals(panel.SelectedFilter, filter))
        {
            panel.NavigateAway();
            return;
        }
        // Builds on free ground, and not in the slot that the panel was last open for.
        panel.Slot = null;
        panel.BeginBuild(filter);
    }
}
