using Kelmora.Foundation;

namespace Kelmora.Input;

// Moves the preview, and makes it glow.
public partial class PlacementManager
{
    private const float EaseSeconds = 0.1f;
    private const float LongestLag = 1;
    private const float LeanShare = 0.25f;
    private const float LeanRest = 0.01f;

    private static readonly Color32 InvalidGlow = new(96, 0, 0, 32);

    private void UpdateInstancePosition()
    {
        if (Instance is not { } preview || !preview.IsAlive())
            return;
        var isValid = _placement.IsValid.IsSet;
        var age = _placement.IsValid.TimeSinceEvent;
        if (isValid)
            age = MathF.Min(age, MathF.Min(_placement.Position.TimeSinceEvent, _placement.Rotation.TimeSinceEvent));
        var share = Scalar.Clamp01(Easing.StatefulPowerOut(age, Clock.FrameTime, EaseSeconds));

        var place = preview.Transform.Position;
        var target = GetLeaningPosition();
        var way = place - target;
        if (way.Length() is > LongestLag and var length)
            place = target + way * (LongestLag / length);
        preview.Transform.Position = Vector3.Lerp(place, target, share);
        // The rotation is only known once a building ground was found.
        if (_placement.Rotation.Value is { } rotation && rotation != default)
            preview.Transform.Rotation = Quaternion.Slerp(preview.Transform.Rotation, rotation, share);
        preview.SetHighlight(isValid ? GetValidGlow(_placement.IsValid.TimeSinceEvent) : InvalidGlow);
    }

    private Vector3 GetLeaningPosition()
    {
        var target = _placement.Position.Value;
        if (!UsePositionOver)
            return target;
        target += _placement.PositionOver.Value * LeanShare;
        if (_placement.PositionOver.TimeSinceEvent > LeanRest)
            _placement.PositionOver.SetNoNotify(_placement.PositionOver.Value * MathF.Pow(LeanRest, Clock.FrameTime));
        return target;
    }

    /// <summary>The glow of a preview that can be placed. It pulses once a second.</summary>
    private static Color32 GetValidGlow(float seconds)
    {
        var k = Scalar.Clamp01(0.5f + 0.5f * MathF.Sin(MathF.Tau * (seconds % 1)));
        return new((byte)(32 - 32 * k), (byte)(40 - 40 * k), (byte)(32 + 32 * k), 32);
    }
}
