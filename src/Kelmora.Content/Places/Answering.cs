using Kelmora.Content.Kinds;
using Kelmora.Engine.Collision;

namespace Kelmora.Content.Places;

/// <summary>Shows a text when the player presses a thing, such as the writing on it.</summary>
internal static class Answering
{
    /// <summary>Answers each tap on a thing with the next of several texts.</summary>
    public static void Answer(this SceneObject thing, Vector3 centre, Vector3 size, params string[] words)
    {
        var touch = new SceneObject("Touch", thing) { Layer = Layers.Pick };
        touch.Add(new BoxCollider { Centre = centre, Size = size });
        touch.Add(new EAnswering { Words = words });
    }
}
