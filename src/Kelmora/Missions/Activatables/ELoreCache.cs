using System.Threading.Tasks;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Particles;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Menus;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>A journal that was left behind. It is activated once it has been read, and can be read again.</summary>
public class ELoreCache : ActivatableEntity, IInteractableBeginEnd, IEntityOrderOnClick
{
    private const float TurnDegreesPerSecond = 400;
    private const float TooNearSqr = 0.1f;

    /// <summary>Where the reader stands, and what the view closes in on.</summary>
    public Transform? InteractPivot;

    public LoreEntry? Lore;
    public Camera? FocusCamera;

    // Both draw attention to the journal until it has been read.
    public ParticleSystem? GlowParticles;
    public SpinOnAxis? Spinner;

    private MonoEntity? _reader;
    private bool _isOpen;

    public virtual Vector3 GetInteractPosition(MonoEntity? source) => (InteractPivot.IsAlive() ? InteractPivot : Transform).Position;

    public virtual void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target)
    {
        SetActivated(true);
        if ((Position - source.Position) with { Y = 0 } is var way && way.LengthSquared() > TooNearSqr)
            MonoEntity.RotateToFace(source.Transform, Turn.Look(way), TurnDegreesPerSecond * Clock.FrameTime);
    }

    /// <summary>Lets one soldier of the squad read; the others look over his shoulder.</summary>
    public virtual void RegisterInteraction(MonoEntity source, TaskInteract task, bool enable)
    {
        if (enable ? _reader.IsAlive() : !ReferenceEquals(_reader, source))
            return;
        _reader = enable ? source : null;
        (enable ? Read(source, task) : Close()).Forget();
    }

    public override void NotifyActivatedChanged(bool activated, bool isUserAction)
    {
        base.NotifyActivatedChanged(activated, isUserAction);
        if (GlowParticles.IsAlive())
            GlowParticles.SceneObject.Active = !activated;
        if (!Spinner.IsAlive())
            return;
        Spinner.Enabled = !activated;
        if (activated)
            Spinner.Transform.LocalRotation = Quaternion.Identity;
    }

    public void SetFocused(bool enable)
    {
        if (FocusCamera.IsAlive() && CameraManager.Instance.IsAlive())
            CameraManager.Instance.PushPopCamera(FocusCamera, enable, CreateTransition());
    }

    /// <summary>The way in which the view goes to the journal, and back.</summary>
    public virtual CameraTransition CreateTransition() =>
        new CameraTransition_FocalPoint { FocalPoint = GetInteractPosition(null), Duration = 1, InPower = 2, OutPower = 6 };

    /// <summary>The title of the box in which the journal is read.</summary>
    protected virtual string Title => "Journal Entry";

    protected virtual async ValueTask<DLG_Message?> FindBox()
    {
        if (Game.Instance is not { PlayUIRef: { } reference } || await reference is not { } screen)
            return null;
        if (screen.DLG_LoreCache is { } journal && await journal is { } own)
            return own;
        return screen.DLG_MessageRef is { } message ? await message : null;
    }

    private async ValueTask Read(MonoEntity source, TaskInteract task)
    {
        if (await FindBox() is not { } box || UIPlay.Instance is not { } hud)
        {
            task.Cancel();
            return;
        }
        if (hud.IsAwayFromSquad)
            hud.ShowNotice(Lore?.Name ?? Title, "Your squad has it. Read it there, or on the map.", UILoreHistory.FindCollection(World)?.Display.Icon,
                () => hud.IsAwayFromSquad);
        await hud.ShowThere(source, task, () => Read(box));
    }

    private async ValueTask Read(DLG_Message box)
    {
        _isOpen = true;
        SetFocused(true);
        try
        {
            await box.Begin(Title, Lore?.Content ?? "");
        }
        finally
        {
            _isOpen = false;
            SetFocused(false);
        }
    }

    /// <summary>Closes the journal if it is open. The box may show another one by now, which the player has looked up on the map.</summary>
    private async ValueTask Close()
    {
        if (_isOpen && await FindBox() is { IsActive: true } box)
            box.SendBack();
    }
}
