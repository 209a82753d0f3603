using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>A prompt for an event, with its progress. Each click adds a quarter.</summary>
public sealed class UIQTE : Component
{
    private const float Step = 0.25f;
    private const float LateSeconds = 1.2f;

    public Slider? ProgressSlider;

    private float _late;

    public UIQTEManager? ManagerUI { get; private set; }

    public UIQTEManager.Instance? Item { get; private set; }

    public void Initialise(UIQTEManager.Instance instance)
    {
        Item = instance;
        SceneObject.Active = true;
    }

    public void PerformAction()
    {
        if (_late > 0)
            _late = LateSeconds;
        if (Item is not null)
            UIQTEManager.IncrementProgress(Item, Step);
    }

    /// <summary>Removes the prompt. After a complete event it stays invisible for a moment, to catch further clicks.</summary>
    public void End()
    {
        if (Item is { IsComplete: true })
        {
            _late = LateSeconds;
            SceneObject.Add(new CanvasGroup { Alpha = 0 });
        }
        else
        {
            SceneObject.Destroy();
        }
    }

    protected override void OnCreate() => ManagerUI = GetAbove<UIQTEManager>();

    protected override void OnAfterFrame()
    {
        if (Item is null)
            return;
        if (_late > 0 && (_late -= Clock.FrameTime) <= 0)
            SceneObject.Destroy();
        UIQTEManager.IncrementProgress(Item, Step * Clock.FrameTime);
        ProgressSlider?.SetWithoutEvent(Item.Progress);
    }
}
