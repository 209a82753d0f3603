/*
 * Ties a prompt to an instance that holds the progress, which clicks and passing time both raise
 * through the manager until End destroys the prompt.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>A prompt for an event, with its progress. Each click adds a quarter.</summary>
public sealed class UIQTE : Component
{
    /// <summary>
    /// Serves as the share per click and as the rate per second: a frame of 0.02 seconds adds
    /// 0.005.
    /// </summary>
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

    public void End()
    {
        // Must come before Destroy, since it needs the object; an unfinished prompt skips it.
        if (Item is { IsComplete: true })
            PointerSystem.Current?.IgnoreSurplus(SceneObject);
        SceneObject.Destroy();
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
