using System.Threading.Tasks;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Rendering;

/// <summary>
/// Draws the portrait of a character into a picture, for as long as somebody shows it. It stands by itself, on a layer that
/// only its camera sees, and is drawn the less often the less there is to spare.
/// </summary>
public sealed class PreviewRenderer : Component
{
    private const int Size = 256;
    private const float Apart = 5;
    private const float CrossFade = 0.1f;

    // Below this quality the first picture stays.
    private const int MovingQuality = 3;

    private static readonly RunValue<int> GCounter = new();

    /// <summary>Switched off; it is drawn with when a picture is due.</summary>
    public Camera Camera = null!;

    /// <summary>The model stands here.</summary>
    public Transform PreviewPivot = null!;

    private PropertySet? _properties;
    private RenderTexture? _previewTexture;
    private int _requireRef;

    public AnimatorModel? Model { get; private set; }
    public Engine.Animation.Animator? Animator => Model.IsAlive() ? Model.Animator : null;
    public bool IsRequired => _requireRef > 0;
    public RenderTexture? PreviewTexture => _previewTexture;

    /// <summary>A picture with the model in it was drawn.</summary>
    public bool IsRendered { get; private set; }

    /// <summary>Loads the character's figure, which may take some frames.</summary>
    public void Begin(EUnit? character) => SetUp(character).Forget();

    /// <summary>Each who shows the picture takes part once.</summary>
    public void RegisterRequired(bool enable)
    {
        var before = IsRequired;
        _requireRef += enable ? 1 : -1;
        if (before == IsRequired || !this.IsAlive())
            return;
        SceneObject.Active = IsRequired;
        // Whoever bent down as the last line ended would begin the next one out of the picture.
        Animator?.Play("Idle");
        // The last picture may have been taken when the figure had gone.
        IsRendered = false;
    }

    public void RequestAnimation(string state) => Animator?.CrossFade(state, CrossFade);

    /// <summary>Frames from one picture to the next; 0 is never again.</summary>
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
            // Several portraits take turns.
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
        _previewTexture = new RenderTexture(Size, Size, name: "Portrait");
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
        // First he looks at the player, and no picture that stays shows him bent over.
        Animator?.IsAlone = true;
        // Large people fill the same frame as small ones.
        Model.Transform.ZeroLocal();
        if (character.IsAlive() && character.Customizations is { } look)
        {
            look.ApplyItems(Model.Model);
            Log.Message($"Applying customizations: {look}");
        }
        PreviewLook.Apply(Model.SceneObject, _properties);
        Camera.Target = _previewTexture;
        Transform.Position = new(GCounter.Value++ * Apart, 0, 0);
    }
}
