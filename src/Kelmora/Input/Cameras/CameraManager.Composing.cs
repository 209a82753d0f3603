using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Input;

public partial class CameraManager
{
    /// <summary>The part of the screen, in pixels, in which the world can be seen.</summary>
    protected virtual Rect ComputeVisibleRegion() => InputState.Screen;

    protected virtual void ApplyCamera(ref CameraData camera) => camera.Apply(MainCamera, 1, true);

    /// <summary>
    /// Combines the views of the stack from the bottom up, and applies the result to the main camera.
    /// </summary>
    protected void UpdateCamera()
    {
        if (!MainCamera.IsAlive())
            return;
        if (Listener.IsAlive())
            Listener.Enabled = !DisableCameras;
        if (DisableCameras)
        {
            MainCamera.Enabled = false;
            return;
        }

        MainCamera.CullingMask = _hiddenLayers ?? MainCamera.CullingMask;
        _hiddenLayers = null;
        if (_cameras.Count > 0)
        {
            Prune();
            var view = Compose(MainCamera.Aspect);
            if (CameraShake.IsAlive())
                view.Position += CameraShake.GetShake(Clock.Time);
            ApplyModifiers(_cameraModifiers, ref view);
            // If the stack gives no view, the camera stays as it is.
            if (view.IsValid)
                Show(ref view);
        }
        ShowWithin(ComputeVisibleRegion().RestrictToWithin(InputState.Screen));
        MainCamera.Enabled = true;
    }

    private void Show(ref CameraData view)
    {
        if (ClearCamera.IsAlive())
        {
            ClearCamera.Clear = view.ClearFlags;
            ClearCamera.Background = view.BGColor;
            ClearCamera.FieldOfView = view.FOV;
            ClearCamera.IsOrthographic = view.IsOrtho;
            ClearCamera.OrthographicSize = view.OrthoSize;
            view.ClearFlags = ClearMode.Nothing;
        }
        ApplyCamera(ref view);
    }

    /// <summary>Applies the modifiers in order. A modifier may remove itself in its call.</summary>
    internal static void ApplyModifiers(List<ICameraModifier> modifiers, ref CameraData camera)
    {
        for (var i = 0; i < modifiers.Count; i++)
        {
            var modifier = modifiers[i];
            modifier.Apply(ref camera);
            if (i < modifiers.Count && !ReferenceEquals(modifiers[i], modifier))
                i--;
        }
    }

    /// <summary>
    /// Removes views that are disappearing and lie at least two places below the topmost settled view.
    /// </summary>
    private void Prune()
    {
        var settled = _cameras.Count - 1;
        while (settled >= 0 && _cameras[settled].Activation.Transition is not null)
            settled--;
        for (var i = settled - 2; i >= 0; i--)
            if (_cameras[i].Deactivation.IsValid)
                _cameras.RemoveAt(i);
    }

    private CameraData Compose(float aspect)
    {
        var view = _cameras[0].Camera.GetCamera();
        var beneath = view;
        for (var i = 0; i < _cameras.Count; i++)
        {
            var entry = _cameras[i];
            var hasAbove = i + 1 < _cameras.Count;

            // If the view above has begun to disappear since this one began to appear, this one counts as settled.
            if (entry.Activation.Transition is not null && hasAbove && _cameras[i + 1].Deactivation.Time >= entry.Activation.Time)
                _cameras[i] = entry = entry with { Activation = CameraInstance.StateChange.Invalid };

            if (entry.Activation.Transition is { } coming)
            {
                if (Blend(coming, ref view, entry.Camera.GetCamera(), new(aspect, entry.Activation.Time, false)))
                    _cameras[i] = entry = entry with { Activation = entry.Activation with { Transition = null } };
            }
            else
            {
                view = entry.Camera.GetCamera();
            }

            if (entry.Deactivation.IsValid)
            {
                if (hasAbove && _cameras[i + 1].Activation.Time <= entry.Deactivation.Time)
                    continue;
                if (entry.Deactivation.Transition is not { } going || Blend(going, ref view, beneath, new(aspect, entry.Deactivation.Time, true)))
                    _cameras.RemoveAt(i--);
            }
            beneath = view;
        }
        return view;
    }

    /// <summary>
    /// Applies a transition. If one of the views is gone, the other is shown until the transition's time is over.
    /// </summary>
    private static bool Blend(CameraTransition transition, ref CameraData view, CameraData target, CameraTransition.Configuration config)
    {
        if (view.IsValid && target.IsValid)
            return transition.Apply(ref view, target, config);
        if (target.IsValid)
            view = target;
        var (from, to) = (CameraData.None, CameraData.None);
        return transition.Apply(ref from, to, config);
    }
}
