using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Missions;

/// <summary>What a mission pays, one of it for each point of its difficulty.</summary>
public class MissionReward : Asset
{
    private const float IconGap = 20;
    private const float IconDelay = 0.1f;

    public ResourceSet Resource;

    /// <summary>Stands behind the amount in the list of missions.</summary>
    public string? IconStr;

    /// <param name="index">Its place among the rewards of the mission.</param>
    public void Deliver(MissionInstanceV2? instance, Play play, int index)
    {
        play.Deliver(Resource);
        if (instance is not null)
            FlyFromMap(instance, play, index);
    }

    /// <summary>Whoever claims it in the list of the map sees it leave from there.</summary>
    private void FlyFromMap(MissionInstanceV2 instance, Play play, int index)
    {
        if (play.World?.Effects?.ResourceZoomer is not { } zoomer
            || UIPlay.Instance?.MapView?.GetObjectNoLoad() is not { IsActive: true, MissionsTab: { IsActive: true } list }
            || list.GetItem(instance) is not { } row)
            return;
        var texts = new List<Text>();
        row.DynamicText.GetTextItems(row.DynamicText.GetDynamicId("Reward"), texts);
        if (texts.Count == 0)
            return;
        var source = new ResourceZoomer.TransformOffset(texts[0].Transform, index * IconGap, 0, 0);
        ResourceZoomer.MakeStaticUI(ref source);
        var burst = new ResourceZoomer.Instance(Resource)
        {
            Source = source, StartTime = Clock.Time + index * IconDelay, BeginScale = 0.3f, Spread = -0.2f,
        };
        zoomer.AddInstance(ref burst);
    }
}
