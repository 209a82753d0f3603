using System.Threading.Tasks;
using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>Something that a character wears or holds.</summary>
public class CustomizableItem : Asset, IReferencableById
{
    public CustomizablePart[] Parts = [];

    /// <summary>Added to that of its parts.</summary>
    public int Priority;

    private int _id;

    public short Id => (short)_id;
    public int Count => Parts.Length;
    public CustomizablePart this[int index] => Parts[index];

    public void SetId(int value) => _id = value;

    /// <summary>The place of that name on one of the parts; not valid when none has it.</summary>
    public async ValueTask<CustomizablePart.TransformItem> FindPivot(string name)
    {
        foreach (var part in Parts)
        {
            if (!part.IsInitialised)
                await part.Require();
            foreach (var pivot in part.TransformInstances ?? [])
                if (pivot.Name == name)
                    return pivot;
        }
        return default;
    }

    public override int GetHashCode() => _id;
    public override bool Equals(object? other) => ReferenceEquals(this, other);
}
