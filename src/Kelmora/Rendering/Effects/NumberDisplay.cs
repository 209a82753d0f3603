using System.Globalization;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;

namespace Kelmora.Rendering;

/// <summary>A number that appears in the world, rises a little, and disappears after a second.</summary>
public sealed class NumberDisplay : Component
{
    /// <summary>A format for whole numbers that always shows the sign.</summary>
    public const string IntegerFormat = "+#;-#;+0";

    public const float TotalDuration = 1;

    private const float Rise = 0.5f;
    private const float RiseDuration = 0.5f;
    private const float ShrinkBegins = 0.8f;

    // The height of a line, and half the width of a digit, relative to the size of the letters.
    private const float LineHeight = 0.95f;
    private const float HalfDigit = 0.33f;
    private const float Touching = 0.01f;

    /// <summary>The largest height of the letters, as a share of the screen.</summary>
    private const float MostHeight = 0.03f;

    /// <summary>
    /// How often a number moves out of the way of newer ones. The limit keeps the numbers of a crowd from forming a tower.
    /// </summary>
    private const int MostPushes = 4;

    /// <summary>How fast a number moves out of the way, in metres per second.</summary>
    private const float PushSpeed = 6;

    public WorldLabel Text = null!;

    private TimedEvent _showTime;
    private Vector3 _place;
    private float _size = 1;
    private float _push;
    private int _pushes;

    public NumberDisplayPool? Pool { get; private set; }

    public void Initialise(NumberDisplayPool pool) => Pool = pool;

    /// <param name="textFormat">The format of the number; null to shorten it as the counters do.</param>
    public void Begin(Vector3 position, double value, Color color, string? textFormat)
    {
        Transform.LocalPosition = _place = position;
        _push = 0;
        _pushes = 0;
        _size = 1;
        if (CameraManager.FindMainCamera() is { } camera)
        {
            Transform.Rotation = camera.Transform.Rotation;
            var screenHeight = 2 * MathF.Tan(camera.FieldOfView * Scalar.ToRadians / 2) * Vector3.Distance(camera.Transform.Position, position);
            _size = MathF.Min(MostHeight * screenHeight / Text.Size, 1);
        }
        Transform.LocalScale = new Vector3(_size);
        SetValue(value, textFormat);
        Text.Color = color;
        SceneObject.Active = true;
        _showTime.Set();
        Pool?.Show(this);
    }

    /// <summary>Moves up as far as a newer number needs. False when the two don't overlap.</summary>
    internal bool MakeWay(NumberDisplay newer)
    {
        var (way, size) = (_place - newer._place, _size * Text.Size);
        var line = LineHeight * size;
        var aside = MathF.Abs(Vector3.Dot(way, newer.Transform.Right));
        var above = Vector3.Dot(way, newer.Transform.Up);
        if (_pushes == MostPushes || MathF.Abs(above) > line - Touching || aside > HalfDigit * size * (Text.Value.Length + newer.Text.Value.Length))
            return false;
        _place += newer.Transform.Up * (line - above);
        _push += line - above;
        _pushes++;
        return true;
    }

    /// <summary>Changes the number while it is shown.</summary>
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
        var push = MathF.Min(_push, PushSpeed * Clock.FrameTime);
        _push -= push;
        Transform.LocalPosition += Transform.Up * push;
        var shrunk = Scalar.Clamp01((age - ShrinkBegins) / (TotalDuration - ShrinkBegins));
        Transform.LocalScale = new Vector3(_size * (1 - shrunk * shrunk));
    }

    /// <summary>The part of the rise that is done at an age. The number rises fast at first.</summary>
    private static float Risen(float age)
    {
        var left = 1 - Scalar.Clamp01(age / RiseDuration);
        return 1 - left * left;
    }
}
