using Kelmora.Engine.Interface;
using Kelmora.Engine.Particles;

namespace Kelmora.Units;

partial class ShootEffect
{
    /// <summary>What a shot leaves on the ground.</summary>
    public struct SplatData()
    {
        public Sprite? Sprite;
        public ParticleSystem? Particles;
        public float Scale = 1;

        /// <summary>How much of the mark's rotation is left to chance; 1 is all.</summary>
        public float OrientationRandom = 1;
    }
}
