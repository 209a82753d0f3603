using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTE_Paint
{
    private struct Applier : IJobBatch
    {
        public HTerrainSystem.HeightData.Unsafe HeightMap;
        public RectInt DirtyRange;
        public int Seed;
        public float MaxDistance;
        public Vector3 Position;

        /// <summary>The edit's own axes, with its scale.</summary>
        public Vector3 Right;
        public Vector3 Forward;
        public RangeMasking Range;
        public HeightMasking HeightMask;
        public NoiseMasking NoiseMask;
        public NormalMasking NormalMask;
        public bool WorldSpaceNoise;
        public byte TypeId;
        public int Rotation;
        public RotationModes RotationMode;
        public bool UseComplexEdging;

        /// <summary>The least strength of the paint.</summary>
        public float MinimumBlend;
        public HexDirections.RangeIterator Iterator;

        public void Execute(int start, int count)
        {
            var shape = new DerivedData(HeightMap.Scale.ToFloat(), Right, Forward);
            for (int row = Iterator.Min.Y + start; count > 0; row++, count--)
            {
                Iterator.SetIterator1(row);
                while (Iterator.Next2())
                {
                    if (!DirtyRange.Contains(Iterator.Current.PackedX, row))
                        continue;

                    if (UseComplexEdging)
                        PaintToOutline(Iterator.Current, shape);
                    else
                        PaintWithFringe(Iterator.Current, shape);
                }
            }
        }

        private readonly void PaintWithFringe(PointH cell, in DerivedData shape)
        {
            float depth = GetValueAt(cell, shape);
            if (depth <= 0)
                return;

            float strength = depth > MinimumBlend ? depth : MinimumBlend;
            SetCell(cell, (byte)Math.Clamp((int)(strength * 255), 0, 255));
        }

        private readonly void PaintToOutline(PointH cell, in DerivedData shape)
        {
            float depth = GetValueAt(cell, shape), nearest = 1;
            var around = new MeshApplier { HeightMap = HeightMap, Deformation = ToggleRange.Off, IgnoreTypeId = -1 };
            for (around.Begin(cell); around.d < PointH.Directions.Length; around.Next())
            {
                float next = GetValueAt(around.Nxt, shape);
                if (depth > 0 == next > 0)
                    continue;

                float crossing = -depth / (next - depth);
                if (crossing < nearest)
                    nearest = crossing;
            }

            byte strength = (byte)(Math.Clamp(nearest, 0, 1) * 255);
            if (depth > 0)
                SetCell(cell, strength);
            else if (nearest < 1)
                HeightMap.TypeCells[HeightMap.ToIndex(cell)].Intensity = strength;
        }

        private readonly void SetCell(PointH cell, byte strength)
        {
            ref var type = ref HeightMap.TypeCells[HeightMap.ToIndex(cell)];
            type.SetType(TypeId, strength);
            ApplyCellOrientation(cell.PackedX, cell.PackedY, ref type, Rotation, RotationMode);
        }

        /// <summary>Above 0 inside the painted area, growing with the distance from its border; -1 outside.</summary>
        private readonly float GetValueAt(PointH cell, in DerivedData shape)
        {
            var place = cell.ToFloat2();
            var away = place - Position.XZ() / shape.Scale;
            var local = new Vector2(Vector2.Dot(away, shape.Right), Vector2.Dot(away, shape.Forward));
            float distance2 = shape.Scale * shape.Scale * local.LengthSquared();
            if (distance2 >= MaxDistance * MaxDistance)
                return -1;

            float lerp = Range.ApplyDistance2(distance2);
            if (lerp <= 0)
                return -1;

            if (NoiseMask.Enabled)
            {
                var noise = (WorldSpaceNoise ? place : local) * (0.5f * shape.Scale);
                lerp = NoiseMask.Apply(lerp, noise.X, noise.Y, Seed);
            }

            if (HeightMask.Enabled)
                lerp = HeightMask.Apply(lerp, HeightMap.HeightCells[HeightMap.ToIndex(cell)].FloatHeight - Position.Y);

            lerp -= 0.5f;
            if (NormalMask.Enabled)
                lerp = MathF.Min(lerp, NormalMask.Apply(1, HeightMap.ComputeLocalNormalF(cell)));

            return !(lerp > 0) ? -1 : Range.Range.Enabled ? lerp * Range.Range.Amount : lerp;
        }

        /// <summary>What all cells of a batch share: axes that give local coordinates.</summary>
        private readonly struct DerivedData(float scale, Vector3 right, Vector3 forward)
        {
            public readonly float Scale = scale;
            public readonly Vector2 Right = right.XZ() / right.LengthSquared();
            public readonly Vector2 Forward = forward.XZ() / forward.LengthSquared();
        }
    }
}
