namespace Kelmora.Rendering;

/// <summary>Objects that are shown only in some states of the animator on the same object, such as a tool in the hand.</summary>
public sealed class AnimatorStateEnable : Component
{
    public Item[] Items = [];

    /// <param name="Name">The name by which states refer to the object. Several objects can share it.</param>
    /// <param name="References">How many states need the object now. Not copied from a template.</param>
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
