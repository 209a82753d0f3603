using Kelmora.Menus;

namespace Kelmora.Hud;

/// <summary>Says in a base what comes next in the story, for whoever missed it when it was told.</summary>
public sealed class UIStoryMission : UIPlayComponent
{
    /// <summary>Is there while there is a story to go on with.</summary>
    public UIMissionSquad? Plate;

    protected override void OnEnable() => Look();

    protected override void OnFrame()
    {
        if (Pace.IsDue(this))
            Look();
    }

    private void Look()
    {
        var story = UIExplorePanel.FindStory(World);
        if (Plate is not null && (!ReferenceEquals(Plate.Item, story) || Plate.SceneObject.Active != story is not null))
            Plate.Initialise(story);
    }
}
