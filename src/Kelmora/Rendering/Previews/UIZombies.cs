using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Rendering;

/// <summary>
/// A small procession of sleepers across a part of the page. Every five seconds one of them rises, walks a little and lies down.
/// Their places depend only on the clock.
/// </summary>
[FrameOrder(FrameOrders.Overlays)]
public sealed partial class UIZombies : InstancedMesh
{
    public const int MaxCountPerBatch = 256;

    private const int MostShown = 10;
    private const float Scale = 100;
    private const int Samples = 4;

    // Seconds between two sleepers, of walking, and of sinking into the ground.
    private const float Interval = 5;
    private const float WalkDuration = 3;
    private const float SinkDuration = 0.5f;

    private const float SinkDepth = 20;
    private const float WalkWay = 50;

    private static readonly PropertyId ZombieData = "_ZombieData";
    private static readonly PropertyId CanvasColor = "_CanvasColor";

    public Mesh? ZombieMesh;

    /// <summary>The baked figure, with the animations "Emerge", "Walk" and "Death".</summary>
    public AnimationBundle? AnimationBundle;

    public Material? ZombieMaterial;

    /// <summary>The image that shows the procession; null to draw it into the scene.</summary>
    public RawImage? RawImage;

    private readonly Vector4[] _zombieData = new Vector4[MaxCountPerBatch];
    private readonly List<Matrix> _matrices = [];
    private PropertySet? _materialProperties;
    private RenderTexture? _renderTexture;
    private IDisposable? _drawing;

    protected override void OnAfterFrame()
    {
        if (AnimationBundle is not { BakedAnimation: { } picture } bundle || ZombieMesh is null || ZombieMaterial is null)
            return;
        // Uses real time, because the game's time stands still behind a menu.
        Arrange(Clock.UnscaledNow, bundle, picture.Width);
        if (_matrices.Count == 0)
            return;
        if (_materialProperties is null)
            bundle.ApplyTo(_materialProperties = new());
        _materialProperties.SetVectorArray(ZombieData, _zombieData);
        _materialProperties.SetVector(CanvasColor, new(1, 1, 1, CanvasGroup.AlphaAbove(Transform)));
        if (RawImage.IsAlive())
        {
            FitPicture(RawImage);
            _drawing ??= RenderPasses.Add(new PicturePass(this));
            return;
        }
        for (var part = 0; part < ZombieMesh.SubMeshCount; part++)
            Draw.Instanced(ZombieMesh, part, ZombieMaterial, System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_matrices), _materialProperties,
                SceneObject.Layer, Shadows.None);
    }

    protected override void OnDisable()
    {
        _drawing?.Dispose();
        _drawing = null;
    }

    protected override void OnDestroy() => _renderTexture?.Destroy();

    /// <summary>Gives the texture the size at which it is shown, with smooth edges.</summary>
    private void FitPicture(RawImage image)
    {
        var size = image.Canvas?.ScreenRect(image.RectTransform).Size ?? image.RectTransform.Rect.Size;
        var (width, height) = (Math.Max((int)MathF.Round(size.X), 1), Math.Max((int)MathF.Round(size.Y), 1));
        if (_renderTexture?.Width == width && _renderTexture.Height == height)
            return;
        _renderTexture?.Destroy();
        image.Picture = _renderTexture = new RenderTexture(width, height, samples: Samples, name: "Procession");
    }

    /// <summary>Places the sleepers that are visible at a time, the newest first.</summary>
    internal void Arrange(double time, AnimationBundle bundle, int columns)
    {
        _matrices.Clear();
        var (emerge, walk, death) = (Find(bundle, "Emerge"), Find(bundle, "Walk"), Find(bundle, "Death"));
        var rect = ((RectTransform)Transform).Rect;
        var newest = (int)(time / Interval);
        for (var i = 0; i < MostShown; i++)
        {
            var number = newest - i;
            var age = (float)(time - (double)Interval * number);
            var walked = age - emerge.Duration;
            var dying = walked - WalkDuration;
            var dead = dying - death.Duration;
            if (dead - SinkDuration >= 0)
                break;

            var main = ColumnAt(emerge, age);
            var (stride, blend) = (0f, 0f);
            if (walked < WalkDuration)
            {
                blend = Scalar.Clamp01(walked / 0.2f);
                if (blend > 0)
                    stride = ColumnAt(walk, walked);
            }
            if (dying > -0.1f)
                (main, blend) = (ColumnAt(death, dying), 0);
            _zombieData[i] = new(main / columns, stride / columns, blend, 0);

            var along = SpotOf(number);
            var place = rect.Lerp(along, 4 * along * (1 - along));
            var down = Scalar.Clamp01(2 * dead) * SinkDepth + Scalar.Clamp01(0.5f * walked) * WalkWay;
            _matrices.Add(Transform.LocalToWorld * Matrix.Moved(new(place.X, place.Y - down, 0)) * Matrix.Scaled(new(Scale)));
        }
    }

    internal ReadOnlySpan<Vector4> Shown => _zombieData.AsSpan(0, _matrices.Count);

    private static AnimationBundle.Animation Find(AnimationBundle bundle, string name) => bundle.Animations[bundle.GetAnimationId(name)];

    private static float ColumnAt(AnimationBundle.Animation animation, float time) =>
        animation.GetIndexByFrame(animation.GetFrameByTimeN(time / animation.Duration));

    /// <summary>A fixed random number for each sleeper, from 0 to below 1.</summary>
    internal static float SpotOf(int number)
    {
        unchecked
        {
            var k = (uint)(number & 1023) + 62;
            k = (k ^ 61) * 9;
            k ^= k >> 4;
            k *= 0x27D4EB2D;
            k ^= k >> 15;
            k ^= k << 13;
            k ^= k >> 17;
            k ^= k << 5;
            return BitConverter.UInt32BitsToSingle(0x3F800000 | k >> 9) - 1;
        }
    }

    /// <summary>Draws the procession into its texture at the start of a frame.</summary>
    private sealed class PicturePass(UIZombies zombies) : RenderPass
    {
        // The figures reach out of the page in both directions.
        private const float Depth = 1000;

        public override RenderStage Stage => RenderStage.FrameStart;

        public override void Execute(RenderCommands commands)
        {
            if (!zombies.RawImage.IsAlive() || zombies._matrices.Count == 0)
                return;
            var image = zombies.RawImage.RectTransform;
            var rect = image.Rect;
            commands.SetTarget(zombies._renderTexture);
            commands.Clear(Color.Clear);
            commands.SetView(Matrix.Scaled(new(1, 1, -1)) * image.WorldToLocal, Matrix.Orthographic(rect.XMin, rect.XMax, rect.YMin, rect.YMax, -Depth, Depth));
            for (var part = 0; part < zombies.ZombieMesh!.SubMeshCount; part++)
                commands.Draw(zombies.ZombieMesh, part, zombies.ZombieMaterial!, System.Runtime.InteropServices.CollectionsMarshal.AsSpan(zombies._matrices),
                    zombies._materialProperties);
        }
    }
}
