using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.ScriptingV2;

namespace Kelmora.Hud;

/// <summary>
/// Moves the view while a character speaks, so that what he points the player to lies above the speech box. A view in which one
/// of the targets is above the box already stays as it is.
/// </summary>
internal sealed class SpeechView(UIDialogueKv speech, RectTransform box) : ICameraModifier
{
    private const float Rate = 4;
    private const float ReturnRate = 1;

    /// <summary>The least distance of a target from the box, as a share of the screen's height.</summary>
    private const float Gap = 0.05f;

    /// <summary>A view that turns by more in one frame, given as the cosine of the angle, is another one.</summary>
    private const float Cut = 0.8f;

    /// <summary>Seconds after a line in which the view stays, because the player may be about to click the target.</summary>
    private const float StaySeconds = 1.5f;

    // The shift follows the goal, so that the view starts and stops softly.
    private Vector3 _goal;
    private Vector3 _shift;
    private Vector3 _lookedAlong;
    private double _lastLine = double.MinValue;

    /// <summary>Starts to watch the speech box. The view takes this modifier off by itself when it is no longer needed.</summary>
    public void Begin()
    {
        CameraManager.Instance?.RemoveModifier(this);
        CameraManager.Instance?.AddModifier(this);
    }

    public void Apply(ref CameraData camera)
    {
        var line = speech.ShownLine;
        if (line is not null)
            _lastLine = Clock.UnscaledNow;
        // While the player moves the view, the shift stays as it is: otherwise the view would move against the player.
        if (Game.Instance?.Play.Camera is not { IsFollowResting: true } && (line is not null || Clock.UnscaledNow - _lastLine > StaySeconds))
        {
            var wanted = line is null ? default : GetShift(camera, (line.Parameters.Teller as Execution)?.Context as MissionInstanceV2);
            _goal = Easing.PowerEase(_goal, wanted, 2, (wanted == default ? ReturnRate : Rate) * Clock.UnscaledFrameTime);
        }
        _shift = Easing.PowerEase(_shift, _goal, 2, Rate * Clock.UnscaledFrameTime);
        // A film or a postcard is seen as it was taken.
        if (CinematicManager.Instance is { ActiveCinematic: not null } || Vector3.Dot(camera.Forward, _lookedAlong) < Cut)
            _goal = _shift = default;
        _lookedAlong = camera.Forward;
        camera.Position += _shift;
        if (_shift == default && _goal == default && !speech.IsLive)
            CameraManager.Instance?.RemoveModifier(this);
    }

    /// <summary>The shortest way along the ground that brings a target above the box.</summary>
    private Vector3 GetShift(in CameraData camera, MissionInstanceV2? mission)
    {
        if (UIPlay.Instance?.ArrowIndicator?.GetObjectNoLoad() is not { IsLive: true } arrows || box.SceneObject.GetAbove<Canvas>() is not { } canvas)
            return default;
        var aspect = CameraManager.FindMainCamera()?.Aspect ?? 1;
        var lowest = canvas.ScreenRect(box).Max.Y / InputState.Screen.Height + Gap;
        var shift = default(Vector3);
        var least = float.MaxValue;
        foreach (var place in arrows.GetPlaces(mission))
        {
            var seen = camera.WorldToViewport(place, aspect);
            if (camera.WorldToLocal(place).Z <= 0 || seen.X is < 0 or > 1 || seen.Y is < 0 or > 1)
                continue;
            if (seen.Y >= lowest)
                return default;
            if (lowest - seen.Y >= least)
                continue;
            least = lowest - seen.Y;
            shift = place - camera.ViewportPointToRay(seen with { Y = lowest }, aspect).ProjectTo(Vector3.UnitY, place);
        }
        return shift;
    }
}
