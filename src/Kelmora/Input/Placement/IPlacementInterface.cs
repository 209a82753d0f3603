namespace Kelmora.Input;

/// <summary>Something that the player is putting onto the land: a building, or the target of an ability.</summary>
public interface IPlacementInterface
{
    bool IsActive { get; }

    /// <summary>Whether the thing can be placed where it is now.</summary>
    bool IsPlacementValid { get; }

    Vector3 Location { get; set; }

    /// <summary>The rotation in quarter turns, 0 to 3.</summary>
    int Orientation { get; set; }

    void Cancel();

    /// <summary>Places the thing; returns false when that is not possible.</summary>
    bool Submit();
}
