using System.Threading.Tasks;

namespace Kelmora.Rendering;

/// <summary>Something that a character wears or holds.</summary>
[StandIn]
public class CustomizableItem : Asset
{
    /// <summary>The place of that name; the model then finds it on its own bones.</summary>
    public virtual ValueTask<CustomizablePart.TransformItem> FindPivot(string name) =>
        new(new CustomizablePart.TransformItem(name, null, default, Quaternion.Identity));
}
