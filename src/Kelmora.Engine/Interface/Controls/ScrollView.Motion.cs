namespace Kelmora.Engine.Interface;

partial class ScrollView
{
    protected override void OnAfterFrame()
    {
        var passed = Clock.UnscaledFrameTime;
        if (Content is null || passed <= 0)
            return;
        var place = Content.AnchoredPosition;
        if (_pointer is not null || _isLetGo)
        {
            // The last movement before the release counts too, because a flick may last only one frame. A last frame
            // without movement doesn't count as a stop.
            if (!_isLetGo || place != _before)
                Velocity = Vector2.Lerp(Velocity, (place - _before) / passed, MathF.Min(passed * 10, 1));
            _isLetGo = false;
            _before = place;
            return;
        }
        var over = Overshoot(default);
        if (over == default && Velocity == default)
            return;
        var (x, y) = (place.X, place.Y);
        // While the player holds the moving content, it stands still, so that he can click what he aims at.
        var velocity = Velocity != default && PointerSystem.Current?.IsHeld(SceneObject) == true ? default : Velocity;
        Step(ref x, over.X, ref velocity.X, ref _springSpeed.X, passed);
        Step(ref y, over.Y, ref velocity.Y, ref _springSpeed.Y, passed);
        Velocity = velocity;
        MoveTo(new(x, y));
    }

    private void Step(ref float at, float over, ref float velocity, ref float springSpeed, float passed)
    {
        if (over != 0 && IsElastic)
        {
            // A critically damped spring, computed exactly for any length of a frame. It starts at the speed that the
            // content had.
            if (springSpeed == 0)
                springSpeed = velocity;
            var rate = 2 / SpringSeconds;
            var fall = MathF.Exp(-rate * passed);
            var distance = -over;
            var pull = (springSpeed + rate * distance) * passed;
            at += over + (distance + pull) * fall;
            springSpeed = (springSpeed - rate * pull) * fall;
            velocity = 0;
            if (MathF.Abs(over) < 0.1f && MathF.Abs(springSpeed) < SlowestSpeed)
            {
                at += over - (over + (distance + pull) * fall);
                springSpeed = 0;
            }
            return;
        }
        if (over != 0)
        {
            at += over;
            velocity = 0;
            return;
        }
        springSpeed = 0;
        if (velocity == 0)
            return;
        var left = MathF.Pow(SpeedLeft, passed);
        // The distance covered while the speed decreases, computed exactly for any length of a frame.
        at += velocity * (left - 1) / MathF.Log(SpeedLeft);
        velocity *= left;
        if (MathF.Abs(velocity) < SlowestSpeed)
            velocity = 0;
    }

    private void MoveTo(Vector2 place)
    {
        var now = Content!.AnchoredPosition;
        if (!Horizontal)
            place.X = now.X;
        if (!Vertical)
            place.Y = now.Y;
        if (place == now)
            return;
        Content.AnchoredPosition = place;
        Moved?.Invoke();
    }

    /// <summary>
    /// How far the content, once it is moved by this distance, has to go back to fill the view. Content smaller than
    /// the view belongs in its upper left corner.
    /// </summary>
    private Vector2 Overshoot(Vector2 moved)
    {
        var (view, content) = (ViewBounds, ContentBounds);
        var result = Vector2.Zero;
        if (Horizontal)
        {
            var (min, max) = (content.XMin + moved.X, content.XMax + moved.X);
            if (min > view.XMin || content.Width <= view.Width)
                result.X = view.XMin - min;
            else if (max < view.XMax)
                result.X = view.XMax - max;
        }
        if (Vertical)
        {
            var (min, max) = (content.YMin + moved.Y, content.YMax + moved.Y);
            if (max < view.YMax || content.Height <= view.Height)
                result.Y = view.YMax - max;
            else if (min > view.YMin)
                result.Y = view.YMin - min;
        }
        return new(Settled(result.X), Settled(result.Y));

        static float Settled(float over) => MathF.Abs(over) < 0.001f ? 0 : over;
    }

    private static float Stretch(float over, float size) =>
        size <= 0 ? 0 : (1 - 1 / (MathF.Abs(over) * Give / size + 1)) * size * MathF.Sign(over);
}
