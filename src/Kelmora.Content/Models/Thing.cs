using Kelmora.Content.Kinds;
using Kelmora.Engine.Collision;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;

namespace Kelmora.Content.Models;

/// <summary>Puts models together out of parts, so that some of them can move.</summary>
internal static class Thing
{
    /// <summary>Adds a mesh below an object. Animation clips refer to it by its name.</summary>
    public static SceneObject Part(this SceneObject parent, string name, ModelMaker shape, Vector3 place = default, float yaw = 0, float pitch = 0,
        float roll = 0)
    {
        var part = parent.Joint(name, place, yaw, pitch, roll);
        part.Add(new MeshFilter { Mesh = shape.Build(name) });
        part.Add(new MeshRenderer { Materials = Surfaces.Lit });
        return part;
    }

    /// <summary>Adds an object for parts that turn together.</summary>
    public static SceneObject Joint(this SceneObject parent, string name, Vector3 place, float yaw = 0, float pitch = 0, float roll = 0)
    {
        var joint = new SceneObject(name, parent);
        joint.Transform.LocalPosition = place;
        joint.Transform.LocalRotation = Turn.Euler(pitch, yaw, roll);
        return joint;
    }

    /// <summary>
    /// Makes each part clickable in its own shape, so that things visible behind it can be clicked, too.
    /// </summary>
    public static void AddTouch(this SceneObject thing)
    {
        var parts = new List<MeshFilter>();
        thing.GetBelow(parts, includeOff: true);
        foreach (var part in parts)
        {
            part.SceneObject.Layer = Layers.Pick;
            part.SceneObject.Add(new MeshCollider { Mesh = part.Mesh });
        }
    }

    /// <summary>Adds the frame that swells around a slot while something that fits is carried.</summary>
    public static SpritePulse AddPulse(this SceneObject slot)
    {
        var frame = slot.Joint("Pulse", new(0, 0.15f, 0), pitch: 90);
        frame.Active = false;
        frame.Add(new SpriteRenderer { Sprite = Marks.SlotSquare, Size = new(2.4f), Color = Palette.Squad });
        return frame.Add<SpritePulse>();
    }

    /// <summary>Adds a small lamp: a box that glows.</summary>
    public static ModelMaker Lamp(this ModelMaker shape, Vector3 place, Vector3 size) => shape.With(Palette.Held, glows: true).Box(place, size);

    /// <summary>A lying drum or bar, from one side to the other.</summary>
    public static ModelMaker Bar(this ModelMaker shape, Vector3 middle, int sides, float radius, float length)
    {
        shape.At(middle - new Vector3(length / 2, 0, 0), roll: -90);
        return shape.Column(default, sides, radius, radius, length).At(default);
    }
}
