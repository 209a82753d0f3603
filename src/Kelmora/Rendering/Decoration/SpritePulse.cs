/*
 * Each frame, changes the size, alpha or scale of the sprite renderer on the same object, as the
 * flags in Mode allow. SetPulseEffect stores the pulse mode, which the size and alpha steps read
 * to choose between the wave and the resting look. Size and scale are worked out from the values
 * stored in OnCreate, so that the changes don't add up.
 */
namespace Kelmora.Rendering;

/// <summary>Lets a sprite pulse, and rest while it is selected. Belongs on the object of the sprite.</summary>
public sealed class SpritePulse : Component, IEntityPulseEffect
{
    private const float SwellSeconds = 2;
    private const float ChosenSize = 0.9f;
    private const float SizeSpeed = 10;
    private const float AlphaSpeed = 0.5f;

    public Modes Mode = Modes.Size;

    private PulseModes _pulseMode;
    private SpriteRenderer? _renderer;
    private Vector2 _initialSize;
    private Vector3 _initialScale;

    [Flags]
    public enum Modes
    {
        None = 0,
        Size = 1,
        Alpha = 2,
        Scale = 4,
    }

    public void SetPulseEffect(PulseModes mode)
    {
        SceneObject.Active = mode != PulseModes.None;
        _pulseMode = mode;
    }

    protected override void OnCreate()
    {
        _renderer = Get<SpriteRenderer>();
        _initialSize = _renderer?.Size ?? default;
        _initialScale = Transform.LocalScale;
    }

    protected override void OnFrame()
    {
        if (_renderer is null)
            return;
        if (Mode.HasFlag(Modes.Size))
        {
            var way = GetTargetSize() - _renderer.Size;
            var step = SizeSpeed * Clock.FrameTime;
            // The last step lands on the target, and a length of zero is not divided by.
            _renderer.Size += way.Length() <= step ? way : way * (step / way.Length());
        }
        // The wave runs from 0.24 (0.4 * 0.6) to 0.6. While selected, alpha climbs to 1 at 0.5 per
        // second.
        if (Mode.HasFlag(Modes.Alpha))
            _renderer.Color = _renderer.Color.WithAlpha(_pulseMode == PulseModes.Selected
                ? Scalar.MoveTowards(_renderer.Color.A, 1, AlphaSpeed * Clock.FrameTime)
                : (0.3f * MathF.Sin(3 * Clock.Time) + 0.7f) * 0.6f);
        if (Mode.HasFlag(Modes.Scale))
            Transform.LocalScale = _initialScale * (1 + 0.05f * MathF.Cos(6 * Clock.Time));
    }

    /// <summary>The size that the sprite moves towards. It grows in the first of every two seconds.</summary>
    private Vector2 GetTargetSize()
    {
        if (_pulseMode == PulseModes.Selected)
            return _initialSize * ChosenSize;
        var time = MathF.Min((float)(Clock.Now % SwellSeconds), 1);
        // Adds 0 at the start, about 0.2 after a third of a second, and 0 again from one second
        // on.
        return _initialSize + new Vector2((1 - time) * (time * 0.2f * (1 - time)) / 0.15f);
    }
}
