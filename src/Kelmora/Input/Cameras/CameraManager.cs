using Kelmora.Engine.Graphics;
using Kelmora.Engine.Sound;
using Kelmora.Foundation;

namespace Kelmora.Input;

/// <summary>
/// Combines several views into the one camera that draws the world. The views lie in a stack, and each of them appears
/// and disappears by a transition.
/// </summary>
[FrameOrder(FrameOrders.CameraStack)]
public partial class CameraManager : Singleton<CameraManager>, ICameraModifierStack
{
    private static readonly RunValue<int> CameraHolds = new();

    /// <summary>While this is above 0, the game's cameras are switched off.</summary>
    public static int DisableCamerasRef { get => CameraHolds.Value; set => CameraHolds.Value = value; }

    /// <summary>
    /// The camera that clears the whole screen, as the present view says. The main camera then draws over it.
    /// </summary>
    public Camera? ClearCamera;

    public Camera MainCamera = null!;
    public Camera? UICamera;
    public AudioListener? Listener;
    public CameraShake? CameraShake;

    private readonly List<CameraInstance> _cameras = [];
    private readonly List<ICameraModifier> _cameraModifiers = [];

    public static bool DisableCameras => DisableCamerasRef > 0;

    public static Camera? FindMainCamera() => Instance.IsAlive() ? Instance.MainCamera : null;

    public Camera GetConcreteCamera() => MainCamera;

    /// <summary>
    /// Adds a camera to the stack. It no longer draws, but only describes a view. Null stands for the default
    /// transition.
    /// </summary>
    public static void PushCamera(Camera? camera, CameraTransition? transition = null)
    {
        if (!camera.IsAlive() || !Instance.IsAlive())
            return;
        camera.Enabled = true;
        camera.Enabled = false;
        Instance.PushCamera(new RawCamera(camera), transition);
    }

    /// <summary>Adds a view to the stack. Among views with the same depth, the newest is on top.</summary>
    public void PushCamera(ICameraProvider camera, CameraTransition? transition = null) =>
        _cameras.SortedInsert(new CameraInstance(camera).Activate(Clock.Now, transition ?? CameraTransition_Focal.Default), CameraOrderByDepth.Default);

    public void PopCamera(Camera? camera, CameraTransition? transition = null)
    {
        if (camera is not null)
            PopCamera(FindEntry(camera), camera, transition);
    }

    public void PopCamera(ICameraProvider camera, CameraTransition? transition = null) => PopCamera(FindEntry(camera), camera, transition);

    public void PushPopCamera(Camera? camera, bool enable, CameraTransition? transition = null)
    {
        if (enable)
            PushCamera(camera, transition);
        else
            PopCamera(camera, transition);
    }

    public void PushPopCamera(ICameraProvider camera, bool enable, CameraTransition? transition = null)
    {
        if (enable)
            PushCamera(camera, transition);
        else
            PopCamera(camera, transition);
    }

    /// <summary>
    /// Gives a view of the stack another provider. With a transition the old view stays, and the picture blends back to
    /// it from that of the new provider.
    /// </summary>
    public void OverwriteCamera(int index, ICameraProvider camera, CameraTransition? transition = null)
    {
        var entry = _cameras[index] with { Camera = camera };
        if (transition is null)
            _cameras[index] = entry;
        else
            _cameras.Insert(index + 1, entry.Deactivate(Clock.Now, transition));
    }

    /// <summary>
    /// Replaces a camera in the stack by a copy of its view, which can still blend out when the camera is gone.
    /// </summary>
    public void ImmortalizeCamera(Camera camera, CameraTransition? transition = null) => Immortalize(camera, transition);

    /// <inheritdoc cref="ImmortalizeCamera(Camera, CameraTransition)"/>
    public void ImmortalizeCamera(ICameraProvider camera, CameraTransition? transition = null) => Immortalize(camera, transition);

    /// <summary>Swaps the two topmost views.</summary>
    public void ReverseRecentTransition() => (_cameras[^1], _cameras[^2]) = (_cameras[^2], _cameras[^1]);

    public virtual void AddModifier(ICameraModifier modifier)
    {
        var index = 0;
        while (index < _cameraModifiers.Count && Priority(_cameraModifiers[index]) <= Priority(modifier))
            index++;
        _cameraModifiers.Insert(index, modifier);

        static int Priority(ICameraModifier modifier) => (modifier as ICameraModifierPriority)?.Priority ?? 0;
    }

    public virtual void RemoveModifier(ICameraModifier modifier) => _cameraModifiers.Remove(modifier);

    protected override void OnFirstFrame() => MainCamera.Enabled = false;

    protected override void OnAfterFrame() => UpdateCamera();

    private void PopCamera(int index, object camera, CameraTransition? transition)
    {
        if (index < 0)
            Log.Error($"Unable to find camera {camera}");
        else
            _cameras[index] = _cameras[index].Deactivate(Clock.Now, transition ?? CameraTransition_Focal.Default);
    }

    private void Immortalize(object camera, CameraTransition? transition)
    {
        if (FindEntry(camera) is >= 0 and var index)
            OverwriteCamera(index, new FixedCamera(_cameras[index].Camera.GetCamera(), camera), transition);
        else
            Log.Error("Failed to find raw camera");
    }

    /// <summary>
    /// The index of the topmost view of a provider, or of the object it stands for; -1 when there is none.
    /// </summary>
    private int FindEntry(object camera)
    {
        for (var i = _cameras.Count - 1; i >= 0; i--)
            if (ReferenceEquals(_cameras[i].Camera, camera) || _cameras[i].Camera is ICameraRedirect redirect && ReferenceEquals(redirect.Reference, camera))
                return i;
        return -1;
    }
}
