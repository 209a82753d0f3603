using Kelmora.Foundation;

namespace Kelmora.Menus;

/// <summary>A row in the list of missions. New rows grow one after another.</summary>
public abstract class UIMissionsItemBase : Component
{
    private const float PopDuration = 0.15f;
    private const float PopDelay = 0.1f;

    private static readonly Easing.EOut<Easing.EPower> PopIn = Easing.PowerOut(PopDuration);

    public UIMissionsList? MissionsUI { get; private set; }

    /// <summary>The time when the row begins to grow; -1 once it has its full size.</summary>
    public float DisplayTime { get; private set; } = -1;

    protected bool IsPoppingIn => DisplayTime >= 0;

    protected override void OnCreate()
    {
        MissionsUI = GetAbove<UIMissionsList>();
        if (MissionsUI is not { Items: { Count: > 0 } items })
            return;
        DisplayTime = Clock.Time;
        for (var i = 0; i < items.Count; i++)
            DisplayTime = MathF.Max(DisplayTime, items[i].DisplayTime + PopDelay);
    }

    protected void UpdatePopIn()
    {
        if (!IsPoppingIn)
            return;
        var time = Clock.Time - DisplayTime;
        Transform.LocalScale = new(PopIn.Evaluate(time));
        if (time > PopDuration)
            DisplayTime = -1;
    }
}
