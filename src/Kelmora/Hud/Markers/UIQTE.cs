using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>How far an event has come. Each press brings it a quarter nearer.</summary>
public sealed class UIQTE : Component
{
    private const float Step = 0.25f;

    public Slider? ProgressSlider;

    public UIQTEManager? ManagerUI { get; private set; }

    public UIQTEManager.Instance? Item { get; private set; }

    public void Initialise(UIQTEManager.Instance instance)
    {
        Item = instance;
        SceneObject.Active = true;
    }

    public void PerformAction()
    {
        if (Item is not null)
            UIQTEManager.IncrementProgress(Item, Step);
    }

    protected override void OnCreate() => ManagerUI = GetAbove<UIQTEManager>();

    protected override void OnAfterFrame()
    {
        if (Item is null)
            return;
        UIQTEManager.IncrementProgress(Item, Step * Clock.FrameTime);
        ProgressSlider?.SetWithoutEvent(Item.Progress);
    }
}
