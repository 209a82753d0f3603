using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Store;

namespace Kelmora.Hud;

// The places where flying icons start, and where they go.
public sealed partial class ResourceZoomer
{
    /// <summary>A place on an object that may move, or in the world.</summary>
    public struct TransformOffset
    {
        private const float Nowhere = 1e-10f;

        public Transform? Transform;
        public Vector3 Offset;
        public Vector3 Direction;

        public TransformOffset(Transform? transform, float x, float y, float z)
        {
            Transform = transform;
            Offset = new(x, y, z);
        }

        public readonly bool IsValid => Transform is not null || Offset.LengthSquared() >= Nowhere;
        public readonly Vector3 Position => Transform.IsAlive() ? Transform.LocalToWorld.Point(Offset) : Offset;
        public readonly Vector3 WorldDirection => Transform.IsAlive() ? Transform.LocalToWorld.Direction(Direction) : Direction;

        public static implicit operator TransformOffset(Transform? transform) => new() { Transform = transform };
    }

    /// <summary>A place that a currency flies to in place of its counter.</summary>
    public readonly record struct ResourceTarget(Currency? Currency, TransformOffset Target)
    {
        public bool Equals(ResourceTarget other) => ReferenceEquals(Currency, other.Currency) && ReferenceEquals(Target.Transform, other.Target.Transform);
        public override int GetHashCode() => HashCode.Combine(Currency?.InstanceId, Target.Transform?.InstanceId);
    }

    public void RegisterTarget(ResourceTarget target, bool enable)
    {
        if (target.Currency is null)
            return;
        if (enable)
            _resourceTargets.Add(target);
        else if (_resourceTargets.LastIndexOf(target) is >= 0 and var last)
            _resourceTargets.RemoveAt(last);
    }

    public TransformOffset FindTarget(Currency? currency)
    {
        foreach (var target in _resourceTargets)
            if (ReferenceEquals(target.Currency, currency))
                return target.Target;
        return default;
    }

    /// <summary>The counter of a currency; null when there is none.</summary>
    public static UIResourceDisplay? GetResourceDisplay(UIPlay hud, Currency? currency)
    {
        foreach (var display in hud.ResourceDisplays)
            if (currency is not null && ReferenceEquals(display.Currency, currency))
                return display;
        return null;
    }

    /// <summary>Turns a point of the screen into a place on the HUD.</summary>
    public static TransformOffset GetScreenTransformOffset(Vector2 screen) =>
        UIPlay.Instance is { Canvas: { } canvas } hud && canvas.ScreenPointToLocalPointInRectangle((RectTransform)hud.Transform, screen, out var local)
            ? new(hud.Transform, local.X, local.Y, 0)
            : default;

    /// <summary>Fixes an anchor at its present place, even if its object moves or is destroyed.</summary>
    public static void MakeStatic(ref TransformOffset anchor)
    {
        if (!anchor.Transform.IsAlive())
            return;
        var position = anchor.Position;
        var canvas = anchor.Transform.SceneObject.Layer == 0 ? null : anchor.Transform.SceneObject.GetAbove<Canvas>()?.Transform;
        anchor = new() { Transform = canvas, Offset = canvas?.WorldToLocal.Point(position) ?? position };
    }

    /// <summary>Fixes an anchor at its present place on a canvas; null for that of the HUD.</summary>
    public static void MakeStaticUI(ref TransformOffset anchor, Canvas? canvas = null)
    {
        canvas ??= UIPlay.Instance?.Canvas;
        if (canvas is null || ReferenceEquals(anchor.Transform, canvas.Transform))
            return;
        var position = GetPosition(anchor, canvas.SceneObject.Layer, default, canvas);
        anchor = new() { Transform = canvas.Transform, Offset = canvas.Transform.WorldToLocal.Point(position) };
    }

    /// <summary>The place of an anchor as seen on a layer; the last place when its object is gone.</summary>
    private static Vector3 GetPosition(in TransformOffset anchor, int layer, Vector3 last, Canvas? canvas = null)
    {
        if (anchor.Transform is not null && !anchor.Transform.IsAlive())
            return last;
        var position = anchor.Position;
        var own = anchor.Transform?.SceneObject.Layer ?? 0;
        if (own == layer || CameraManager.Instance is not { } cameras)
            return position;
        canvas ??= UIPlay.Instance?.Canvas;
        if (canvas is null || canvas.SceneObject.Layer != layer)
            return anchor.Transform is null ? position : cameras.Transform(position, own, layer);
        var area = (RectTransform)canvas.Transform;
        return cameras.GetCameraByLayer(own) is { } camera
            && canvas.ScreenPointToLocalPointInRectangle(area, camera.WorldToScreen(position).AsVector2(), out var local)
            ? area.LocalToWorld.Point(new Vector3(local, 0))
            : position;
    }
}
