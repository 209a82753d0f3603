using Kelmora.Content.Kinds;

namespace Kelmora.Content.Places;

/// <summary>Shows all planks of the jetty once they are paid for.</summary>
internal sealed class JettyCare : Component
{
    private const float Interval = 1;

    public SceneObject? Planks;

    private float _next;

    protected override void OnFrame()
    {
        if (Clock.Time < _next || Game.Instance?.Play.Store_Play is not { } store)
            return;
        _next = Clock.Time + Interval;
        Planks?.Active = StoreItems.NewPlanks.GetIsPurchased(store, 0);
    }
}
