using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora;

/// <summary>A kind of entity: what it is called, how it is shown, how much ground it takes.</summary>
public class EntityType : Asset, IFileId
{
    public string? FileId;
    public Sprite? Icon;
    public Sprite? IconFlat;

    /// <summary>Heard when an entity of the kind is selected.</summary>
    public AudioClipBundle? Sound_Select;

    /// <summary>The footprint in world units.</summary>
    public Vector2 Size = Vector2.One;

    string? IFileId.FileId => FileId;

    /// <summary>The footprint around the origin.</summary>
    public Rect Bounds => new(-Size.X / 2, -Size.Y / 2, Size.X, Size.Y);
}
