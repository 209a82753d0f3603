using System.Threading.Tasks;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Rendering;

/// <summary>
/// Draws the portrait of a character into a texture while that is needed. The model has a layer of its own, which only this
/// camera sees. At low quality, the portrait is drawn less often.
/// </summary>
public sealed class PreviewRenderer : Component
{
    private const int Size = 256;
    private const float Apart = 5;
    private const float CrossFade = 0.1f;

    // Below this quality level, the portrait is only drawn once.
    private const int MovingQuality = 3;

    private static readonly RunValue<int> PreviewCount = new();

    /// <summary>The camera, which is switched off and only used when the portrait is drawn.</summary>
    public Camera Camera = null!;

    /// <summary>The place where the model stands.</summary>
    public Transform PreviewPivot = null!;

    private PropertySet? _properties;
    private RenderTexture? _previewTexture;
    private int _requireRef;

    public AnimatorModel? Model { get; private set; }
    public Engine.Animation.Animator? Animator => Model.IsAlive() ? Model.Animator : null;
    public bool IsRequired => _requireRef > 0;
    public RenderTexture? PreviewTexture => _previewTexture;

    /// <summary>True when the portrait was drawn with its model.</summary>
    public bool IsRendered { get; private set; }

    /// <summary>Loads the model of a character, which can take some frames.</summary>
    public void Begin(EUnit? character) => SetUp(character).Forget();

    /// <summary>Called with true by each user that shows the portrait, and with false when that ends.</summary>
    public void RegisterRequired(bool enable)
    {
        var before = IsRequired;
        _requireRef += enable ? 1 : -1;
        if (before == IsRequired || !this.IsAlive())
            return;
        SceneObject.Active = IsRequired;
        // The character may have bent down at the end of the last line, and would be outside the picture.
        Animator?.Play("Idle");
        // The last portrait may have been drawn after the model had left the picture.
        IsRendered = false;
    }

    public void RequestAnimation(string state) => Animator?.CrossFade(state, CrossFade);

    /// <summary>The number of frames between two drawings; 0 to draw the portrait only once.</summary>
    internal static int GetInterval(int quality, int highestQuality, bool isEarlyIdling, bool isLateIdling)
    {
        if (quality < MovingQuality || isLateIdling)
            return 0;
        var interval = isEarlyIdling ? 4 : 2;
        return quality == highestQuality ? interval >> 1 : interval;
    }

    protected override void OnAfterFrame()
    {
        if (Camera.Target is null || !Model.IsAlive())
            return;
        if (IsRendered)
        {
            var game = Game.Instance;
            var interval =
                (uint)GetInterval(GraphicsQuality.Level, GraphicsQuality.LevelCount - 1, game is { IsEarlyIdling: true }, game is { IsLateIdling: true });
            // Several portraits are drawn in different frames.
            if (interval == 0 || (uint)Clock.FrameCount % interval != (uint)InstanceId % interval)
                return;
        }
        SceneRenderer.Request(Camera);
        IsRendered = true;
    }

    protected override void OnDestroy()
    {
        if (Camera.IsAlive())
            Camera.Target = null;
        _previewTexture?.Destroy();
    }

    private async ValueTask SetUp(EUnit? character)
    {
        if (!character.IsAlive())
        {
            Log.Error("NPC is null?!");
            return;
        }
        _previewTexture?.Destroy();
        _previewTexture = new RenderTexture(Size, Size, samples: 4, name: "Portrait");
        IsRendered = false;
        _properties ??= PreviewLook.Make();

        var source = character.Animator is not null ? character.Model
            : character is ENPCBase { ModelTemplate: { IsValid: true } template } ? await template
            : null;
        if (!source.IsAlive() && character is ENPCBase person && person.IsAlive())
            source = await person.RequireVisuals();
        if (!this.IsAlive())
            return;
        if (!source.IsAlive())
        {
            Log.Error("Invalid animator");
            return;
        }
        Log.Message($"Loaded model for preview: {source}");
        if (Model.IsAlive())
            Model.SceneObject.Destroy();
        Model = source.Instantiate(PreviewPivot, enable: true, inheritLayer: true);
        Model.SceneObject.SetLayer(PreviewPivot.SceneObject.Layer, forceChildren: true);
        Model.SetVisible(true);
        // The figure begins by looking at the player, because the first picture may be the only one.
        Animator?.IsAlone = true;
        // The scale of the model is reset, so that tall characters fill the picture in the same way as small ones.
        Model.Transform.ZeroLocal();
        if (character.IsAlive() && character.Customizations is { } look)
        {
            look.ApplyItems(Model.Model);
            Log.Message($"Applying customizations: {look}");
        }
        PreviewLook.Apply(Model.SceneObject, _properties);
        Camera.Target = _previewTexture;
        Transform.Position = new(PreviewCount.Value++ * Apart, 0, 0);
    }
}
