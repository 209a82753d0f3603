using Kelmora.Content.Kinds;
using Kelmora.Engine.Collision;

namespace Kelmora.Content.Places;

/// <summary>Lets what is written or painted somewhere be read aloud.</summary>
internal static class Answering
{
    /// <summary>A tap on the thing is answered with one word after the other.</summary>
    public static void Answer(this SceneObject thing, Vector3 centre, Vector3 size, params string[] words)
    {
        var touch = new SceneObject("Touch", thing) { Layer = Layers.Pick };
        touch.Add(new BoxCollider { Centre = centre, Size = size });
        touch.Add(new EAnswering { Words = words });
    }
}
