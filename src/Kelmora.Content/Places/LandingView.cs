using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Missions;

namespace Kelmora.Content.Places;

/// <summary>
/// Shows the hero from near when he has just landed, and in his first fight. Then the view moves back, and stays there.
/// </summary>
internal sealed class LandingView : Component, ICameraModifier
{
    private const float Nearest = 0.5f, LeastDistance = 14, SecondsBack = 3;

    public required CameraModifierStack View;
    public required CameraGame Game;
    public required World World;
    public required Vector3 Jetty;

    private MissionV2? _landing;
    private float _nearness;

    public void Apply(ref CameraData camera)
    {
        // The view moves towards the point at which the camera follows the hero, so that he stays in his place on the
        // screen.
        var sight = camera.ViewportPointToRay(Game.ActiveArea.Center, Game.Camera.Aspect);
        var way = sight.ProjectTo(Vector3.UnitY, Jetty) - camera.Position;
        var distance = way.Length();
        var step = distance - MathF.Max(distance * float.Lerp(1, Nearest, Scalar.SmoothStep(0, 1, _nearness)), MathF.Min(distance, LeastDistance));
        camera.Position += way.Unit() * step;
        camera.Near = MathF.Max(camera.Near - step, 1);
    }

    protected override void OnEnable() => View.AddModifier(this);
    protected override void OnDisable() => View.RemoveModifier(this);

    protected override void OnFrame()
    {
        if (World.MissionSystemV2 is not { } missions || (_landing ??= missions.FindMission("landing")) is not { } landing)
            return;
        _nearness = missions.GetIsMissionActive(landing) ? 1 : MathF.Max(_nearness - Clock.FrameTime / SecondsBack, 0);
        Enabled = _nearness > 0 || !missions.GetIsMissionComplete(landing);
    }
}
