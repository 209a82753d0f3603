using System.Globalization;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;

namespace Kelmora.Rendering;

/// <summary>A number that pops up in the world, rises a little, and is gone after a second.</summary>
public sealed class NumberDisplay : Component
{
    /// <summary>With its sign, also for nothing.</summary>
    public const string IntegerFormat = "+#;-#;+0";

    public const float TotalDuration = 1;

    private const float Rise = 0.5f;
    private const float RiseDuration = 0.5f;
    private const float ShrinkBegins = 0.8f;

    public WorldLabel Text = null!;

    private TimedEvent _showTime;

    public NumberDisplayPool? Pool { get; private set; }

    public void Initialise(NumberDisplayPool pool) => Pool = pool;

    /// <param name="textFormat">None shortens the number as the counters do.</param>
    public void Begin(Vector3 position, double value, Color color, string? textFormat)
    {
        Transform.LocalPosition = position;
        Transform.LocalScale = Vector3.One;
        if (CameraManager.FindMainCamera() is { } camera)
            Transform.Rotation = camera.Transform.Rotation;
        SetValue(value, textFormat);
        Text.Color = color;
        SceneObject.Active = true;
        _showTime.Set();
    }

    /// <summary>Counts on while it floats.</summary>
    public void SetValue(double value, string? textFormat) => Text.Value = textFormat is null
        ? TextExt.StringifyValue(value, NumberFormat.Clicker)
        : value.ToString(textFormat, CultureInfo.InvariantCulture);

    public void ReturnSelf()
    {
        if (Pool.IsAlive())
            Pool.Return(this);
    }

    protected override void OnAfterFrame()
    {
        var age = _showTime.TimeSinceEvent;
        if (age >= TotalDuration)
        {
            ReturnSelf();
            return;
        }
        Transform.LocalPosition += new Vector3(0, Rise * (Risen(age) - Risen(age - Clock.FrameTime)), 0);
        var shrunk = Scalar.Clamp01((age - ShrinkBegins) / (TotalDuration - ShrinkBegins));
        Transform.LocalScale = new Vector3(1 - shrunk * shrunk);
    }

    /// <summary>The part of the way at an age: fast at first.</summary>
    private static float Risen(float age)
    {
        var left = 1 - Scalar.Clamp01(age / RiseDuration);
        return 1 - left * left;
    }
}
