using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Content.Places;

/// <summary>Whoever has just landed is seen from near. The view draws back as he walks inland, and stays there.</summary>
internal sealed class LandingView : Component, ICameraModifier
{
    private const float Nearest = 0.5f, LeastDistance = 14;

    // How far from the jetty the view begins to draw back, and where it has.
    private const float Stands = 2, HasWalked = 8;

    public required CameraModifierStack View;
    public required CameraGame Game;
    public required World World;
    public required Vector3 Jetty;

    private float _nearness = 1;

    public void Apply(ref CameraData camera)
    {
        // Toward the point at which the view follows him, so that he stays where he is on the screen.
        var sight = camera.ViewportPointToRay(Game.ActiveArea.Center, Game.Camera.Aspect);
        var way = sight.ProjectTo(Vector3.UnitY, Jetty) - camera.Position;
        var distance = way.Length();
        var step = distance - MathF.Max(distance * float.Lerp(1, Nearest, _nearness), MathF.Min(distance, LeastDistance));
        camera.Position += way.Unit() * step;
        camera.Near = MathF.Max(camera.Near - step, 1);
    }

    protected override void OnEnable() => View.AddModifier(this);
    protected override void OnDisable() => View.RemoveModifier(this);

    protected override void OnFrame()
    {
        if (World.Squad is not { } squad)
            return;
        var walked = Vector2.Distance(squad.GetPosition().XZ(), Jetty.XZ());
        _nearness = World.BaseSegmentSystem?.BaseSegments is [{ IsPowered: true }, ..] ? 0
            : MathF.Min(_nearness, 1 - Scalar.SmoothStep(0, 1, (walked - Stands) / (HasWalked - Stands)));
        Enabled = _nearness > 0;
    }
}
