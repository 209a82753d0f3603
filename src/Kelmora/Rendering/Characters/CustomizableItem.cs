using System.Threading.Tasks;
using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>An item that a character wears or holds.</summary>
public class CustomizableItem : Asset, IReferencableById
{
    public CustomizablePart[] Parts = [];

    /// <summary>Added to the priority of each part.</summary>
    public int Priority;

    private int _id;

    public short Id => (short)_id;
    public int Count => Parts.Length;
    public CustomizablePart this[int index] => Parts[index];

    public void SetId(int value) => _id = value;

    /// <summary>Finds a pivot by its name on any part. The result is not valid when no part has it.</summary>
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
