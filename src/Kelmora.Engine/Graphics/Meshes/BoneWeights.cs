using System.Runtime.InteropServices;

namespace Kelmora.Engine.Graphics;

/// <summary>The bones that move a vertex, up to four, and the weight of each; the weights add up to 255.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct BoneWeights(byte Bone0, byte Bone1, byte Bone2, byte Bone3, byte Weight0, byte Weight1, byte Weight2, byte Weight3)
{
    /// <summary>Makes weights for a vertex that is moved by a single bone.</summary>
    public BoneWeights(int bone) : this((byte)bone, 0, 0, 0, 255, 0, 0, 0) { }

    /// <summary>The bone with the greatest weight.</summary>
    public int Heaviest
    {
        get
        {
            var (bone, weight) = (Bone0, Weight0);
            if (Weight1 > weight)
                (bone, weight) = (Bone1, Weight1);
            if (Weight2 > weight)
                (bone, weight) = (Bone2, Weight2);
            return Weight3 > weight ? Bone3 : bone;
        }
    }
}
