using System.Globalization;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;

namespace Kelmora.Rendering;

/// <summary>A number that pops up in the world, rises a little, and is gone after a second.</summary>
public sealed class NumberDisplay : Component
{
    /// <summary>Writes a whole number with its sign, 0 too.</summary>
    public const string IntegerFormat = "+#;-#;+0";

    public const float TotalDuration = 1;

    private const float Rise = 0.5f;
    private const float RiseDuration = 0.5f;
    private const float ShrinkBegins = 0.8f;

    // What a number takes of its letters' size: upwards, and half of each digit to both sides.
    private const float LineHeight = 0.95f;
    private const float HalfDigit = 0.33f;
    private const float Touching = 0.01f;

    /// <summary>Near by, its letters are no higher than this part of the screen.</summary>
    private const float MostHeight = 0.03f;

    /// <summary>For how many newer numbers one makes room: where a whole crowd pays, they build no tower.</summary>
    private const int MostPushes = 4;

    /// <summary>How fast a number moves out of another's way, in metres a second.</summary>
    private const float PushSpeed = 6;

    public WorldLabel Text = null!;

    private TimedEvent _showTime;
    private Vector3 _place;
    private float _size = 1;
    private float _push;
    private int _pushes;

    public NumberDisplayPool? Pool { get; private set; }

    public void Initialise(NumberDisplayPool pool) => Pool = pool;

    /// <param name="textFormat">None shortens the number as the counters do.</param>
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

    /// <summary>Goes up as far as the newer one needs; false when the two don't touch.</summary>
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
        var push = MathF.Min(_push, PushSpeed * Clock.FrameTime);
        _push -= push;
        Transform.LocalPosition += Transform.Up * push;
        var shrunk = Scalar.Clamp01((age - ShrinkBegins) / (TotalDuration - ShrinkBegins));
        Transform.LocalScale = new Vector3(_size * (1 - shrunk * shrunk));
    }

    /// <summary>The part of the way at an age: fast at first.</summary>
    private static float Risen(float age)
    {
        var left = 1 - Scalar.Clamp01(age / RiseDuration);
        return 1 - left * left;
    }
}
