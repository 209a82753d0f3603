using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora;

/// <summary>A type of entity: its name, icons, sound and size.</summary>
public class EntityType : Asset, IFileId
{
    public string? FileId;
    public Sprite? Icon;
    public Sprite? IconFlat;

    /// <summary>The sound that is played when an entity of this type is selected.</summary>
    public AudioClipBundle? Sound_Select;

    /// <summary>The size of the footprint in world units.</summary>
    public Vector2 Size = Vector2.One;

    string? IFileId.FileId => FileId;

    /// <summary>The footprint, with the entity's position at its centre.</summary>
    public Rect Bounds => new(-Size.X / 2, -Size.Y / 2, Size.X, Size.Y);
}
