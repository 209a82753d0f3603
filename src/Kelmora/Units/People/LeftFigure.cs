/*
 * Counts down three seconds, leaves the renderers untouched until the last half second, then fades
 * them and destroys the scene object at zero.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Units;

/// <summary>The figure of a person who was removed: it ends its movement, then fades out.</summary>
public sealed class LeftFigure : Component
{
    private const float FadeSeconds = 0.5f;

    private static readonly PropertyId Opacity = "_Opacity";

    public Renderer[] Renderers = [];

    private readonly PropertySet _look = new();
    private float _secondsLeft = 3;

    protected override void OnFrame()
    {
        _secondsLeft -= Clock.FrameTime;
        if (_secondsLeft <= 0)
            SceneObject.Destroy();
        if (_secondsLeft >= FadeSeconds)
            return;
        // Opacity falls evenly from 1 to 0: with 0.25 seconds left it is 0.25 / 0.5 = 0.5.
        _look.SetFloat(Opacity, _secondsLeft / FadeSeconds);
        foreach (var renderer in Renderers)
        {
            renderer.SetProperties(_look);
            renderer.CastShadows = false;
        }
    }
}
