namespace Kelmora.Rendering;

/// <summary>Things that are there only in certain states of the animator beside it: a tool in the hand, a flame.</summary>
public sealed class AnimatorStateEnable : Component
{
    public Item[] Items = [];

    /// <param name="Name">By which states mean it; several things may share one.</param>
    /// <param name="References">How many states want it now. A copy is in none yet.</param>
    public record struct Item(string Name, SceneObject Target, [field: NotAuthored] int References = 0)
    {
        public readonly bool IsEnabled => References > 0;
    }

    public void SetEnabled(string name, bool enable)
    {
        foreach (ref var item in Items.AsSpan())
        {
            if (item.Name != name)
                continue;
            item.References = Math.Max(item.References + (enable ? 1 : -1), 0);
            item.Target.Active = item.IsEnabled;
        }
    }

    protected override void OnFirstFrame()
    {
        foreach (var item in Items)
            item.Target.Active = item.IsEnabled;
    }
}
