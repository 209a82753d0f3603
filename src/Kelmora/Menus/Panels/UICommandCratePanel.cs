/*
 * Fills the panel from the crate's turret and blends the camera towards the crate.
 * InitialiseAndShow stores the crate and its position. While the component is enabled it is
 * registered with the camera manager, which hands the camera to Apply. How far Apply moves it
 * follows the panel's activation, so the view glides in and back out with the panel.
 */
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;

namespace Kelmora.Menus;

/// <summary>The panel of a crate, which shows what it holds. While the panel is open, the camera moves to the crate.</summary>
public class UICommandCratePanel : UICommandPanel, ICameraModifier
{
    private const float InDuration = 0.5f;
    private const float OutDuration = 0.2f;
    private const float ViewDistance = 15;
    private const float ViewTurn = -30;
    private const float ViewPitch = 45;
    private const float ViewNear = 5;
    private const float ViewFar = 60;
    private const float ViewFOV = 40;

    private static readonly Easing.EInOut<Easing.EPower> Blend = Easing.PowerInOut(1);

    /// <summary>The texts "Name" and "Description".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;

    private Vector3 _position;

    public ECrate? Crate { get; set; }

    public override void InitialiseAndShow(Component? component)
    {
        base.InitialiseAndShow(component);
        Crate = component as ECrate;
        if (Crate is null)
            return;
        // Kept as a copy, because Apply needs the place even after the crate has been opened and
        // is gone.
        _position = Crate.Position;
        if (Crate.ItemTemplate is not ETurret { Type: { } type })
            return;
        if (Icon is not null)
            Icon.Sprite = type.Icon;
        DynamicText.SetDynamic("Name", type.Name);
        DynamicText.SetDynamic("Description", type.Description);
        DynamicText.Push();
    }

    /// <summary>Called by the button "Open".</summary>
    public void OpenCrate()
    {
        if (Crate.IsAlive())
            Crate.ForceOpen();
        CancelDialog();
    }

    public virtual void Apply(ref CameraData camera)
    {
        // At a share of 0 the camera is left as it came; at 1 it has the full view of the crate.
        var share = Scalar.Clamp01(Blend.EvaluateLerp(GetActivation(InDuration, OutDuration)));
        if (share <= 0)
            return;
        var aspect = CameraManager.FindMainCamera()?.Aspect ?? 1;
        // The point at the centre of the view, on the level plane through the crate. Blending from
        // this point and its distance lets the move start without a jump.
        var centre = camera.ViewportPointToRay(new(0.5f), aspect).ProjectTo(Vector3.UnitY, _position);
        var forward = camera.Forward;
        var distance = Vector3.Dot(centre - camera.Position, forward);
        var focus = Vector3.Lerp(centre, _position, share);
        // Flattening the direction keeps only the heading, so the pitch is always ViewPitch,
        // whatever the camera had.
        var turned = Turn.Look(forward with { Y = 0 }) * Turn.Euler(0, ViewTurn, 0) * Turn.Euler(ViewPitch, 0, 0);
        camera.Rotation = Quaternion.Slerp(camera.Rotation, turned, share);
        // Needs the rotation set above, since camera.Forward is now the blended direction. From a
        // distance of 35, a share of 0.5 gives 25.
        camera.Position = focus - camera.Forward * Scalar.Lerp(distance, ViewDistance, share);
        camera.Near = Scalar.Lerp(camera.Near, ViewNear, share);
        camera.Far = Scalar.Lerp(camera.Far, ViewFar, share);
        camera.FOV = Scalar.Lerp(camera.FOV, ViewFOV, share);
    }

    protected override void OnEnable()
    {
        if (CameraManager.Instance.IsAlive())
            CameraManager.Instance.AddModifier(this);
    }

    protected override void OnDisable()
    {
        if (CameraManager.Instance.IsAlive())
            CameraManager.Instance.RemoveModifier(this);
    }
}
