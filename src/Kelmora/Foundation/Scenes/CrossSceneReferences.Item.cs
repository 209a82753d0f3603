namespace Kelmora.Foundation;

public sealed partial class CrossSceneReferences
{
    /// <param name="Id">The name under which other scenes refer to the component.</param>
    /// <param name="IsReferenced">A note for authors, without effect in the game.</param>
    public readonly record struct Item(string Id, Component? Instance, bool IsReferenced = false);
}
