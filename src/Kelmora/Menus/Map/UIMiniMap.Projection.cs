using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Menus;

// How the image lies over the land.
public partial class UIMiniMap
{
    // The step, as a share of the image, by which the directions on the ground are measured around its middle.
    private const float Step = 0.1f;

    /// <summary>The place on the ground that the camera sees through a point of the image.</summary>
    public static Vector3 ProjectToWorld(Camera camera, float tangent, RectTransform canvas, RectTransform image, Vector2 point)
    {
        var place = image.PointTo(canvas, new(point, 0)).AsVector2() - canvas.Rect.Center;
        return ProjectScreenToWorld(camera, tangent, 1, place * 2 / canvas.Rect.Height);
    }

    /// <summary>
    /// The place on the ground under a point of the screen. The offset counts from the middle: (1, 1) is the upper right corner of a
    /// screen with the given aspect.
    /// </summary>
    public static Vector3 ProjectScreenToWorld(Camera camera, float tangent, float aspect, Vector2 offset)
    {
        var eye = camera.Transform;
        var direction = eye.Forward + eye.Right * (offset.X * tangent * aspect) + eye.Up * (offset.Y * tangent);
        return new Ray(eye.Position, direction).ProjectTo(Vector3.UnitY, 0);
    }

    /// <summary>Shows the land around the place that the camera looks at. Up on the map is away from the camera.</summary>
    private void ShowAround(Camera camera)
    {
        var right = camera.Transform.Right.XZ().Unit() * Range;
        MapCentre = ProjectScreenToWorld(camera, 1, 1, default).XZ();
        MapXForm = new(right.X, right.Y, -right.Y, right.X);
        MapSize = new(Range);
    }

    private void UpdateTransform(Camera camera, RectTransform canvas, RectTransform image)
    {
        var tangent = MathF.Tan(camera.FieldOfView / 2 * Scalar.ToRadians);
        var rect = image.Rect;
        var centre = At(0.5f, 0.5f);
        MapCentre = centre.XZ();
        if (!MatchCameraOrientation || rect.Height <= 0)
        {
            MapXForm = new(1, 0, 0, 1);
            return;
        }
        var right = (At(0.5f + Step, 0.5f) - centre) / (Step * rect.Width / rect.Height);
        var up = (At(0.5f, 0.5f + Step) - centre) / Step;
        MapXForm = new(right.X, right.Z, up.X, up.Z);
        MapSize = new(right.Length(), up.Length());

        Vector3 At(float x, float y) => ProjectToWorld(camera, tangent, canvas, image, rect.Lerp(new(x, y)));
    }
}
