using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Rendering;
using Kelmora.ScriptingV2;
using Kelmora.WorldLogic;

namespace Kelmora.Hud;

/// <summary>Dialogue with faces. The music is quieter while a character speaks.</summary>
public sealed class UIDialogueKv : UIDialogue
{
    private const float RecoveryRate = 2;

    // A player who builds or fights notices a line late, so he gets more seconds to look, unless another line is waiting.
    private const float TimeToLook = 5;
    private const float TimeToYield = 1;
    private const float TimeToReadLetter = 0.06f;

    /// <summary>The template for characters without one of their own.</summary>
    public UIDialogueWithAvatar? DefaultNPCTemplate;

    /// <summary>The share by which the music gets quieter, 0 to 1.</summary>
    public float DialogueMusicDampen = 0.6f;

    /// <summary>The area that speech boxes cover.</summary>
    public RectTransform? BoxArea;

    // The priority is higher than that of a panel in the HUD.
    private readonly DialogContext _pageAbove = new(200);
    private bool _isCovered;
    private bool _goesOnBySpace;
    private double _lastPeace;
    private AudioManagerKv.VolumeModifier _volumeMod = AudioManagerKv.VolumeModifier.Default;
    private float _musicVolume = 1;
    private SpeechView? _view;

    /// <summary>The line on the screen that is more than a remark; null for none.</summary>
    internal Instance? ShownLine => IsLive ? Instances.Find(static line => line is { IsActive: true, IsSeen: true, Parameters.IsRemark: false }) : null;

    private static World? World => Game.Instance?.Play.World;

    /// <summary>Lines that were read already don't come back after the page or panel that covers them.</summary>
    public override void AddContext(DialogContext context)
    {
        foreach (var line in Instances)
            if (!line.HasOptions && IsRead(line, TimeToYield))
                EndDialogue(line);
        base.AddContext(context);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (BoxArea is not null)
            (_view ??= new(this, BoxArea)).Begin();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (World is not { IsInWave: true })
            _lastPeace = CurrentTime;
        // Space goes on only when it is pressed alone. Together with the mouse, it turns the view.
        if (InputState.WentDown(Key.Space))
            _goesOnBySpace = !_isCovered;
        _goesOnBySpace &= !InputState.IsHeld(MouseButton.Left);
        // A player who walks by keys can go on to the next line without the mouse.
        if (!_isCovered && (InputState.WentUp(Key.Space) && _goesOnBySpace || InputState.WentDown(Key.Enter)))
            DefaultNPCTemplate?.DimPanel?.GoOn();
    }

    protected override void OnAfterFrame()
    {
        // Decided before the lines are shown: one that began in this frame would be seen for that frame.
        WaitForPage(UIPlay.Instance is { } hud && (IsPageOpen(hud) || hud.IsWatchingLampWake) || BusyChannel.Default.CurrentBusyId >= Busy.Id_Endgame
            || CinematicManagerKv.IsFading);
        base.OnAfterFrame();
        EndReadLines();
        _musicVolume = MathF.Min(UIDialogueTemplate.HasActiveTemplates ? 1 - DialogueMusicDampen : 1, _musicVolume + RecoveryRate * DeltaTime);
        ApplyMusicVolume(_musicVolume, fade: -1);
    }

    /// <summary>The panel is switched off after the last line, before the music is back to its volume.</summary>
    protected override void OnDisable()
    {
        _musicVolume = 1;
        ApplyMusicVolume(_musicVolume, fade: DialogueMusicDampen / RecoveryRate);
        WaitForPage(false);
        base.OnDisable();
    }

    /// <summary>Whether a page lies where dialogue is shown, such as the kit or the missions of a base.</summary>
    internal static bool IsPageOpen(UIPlay hud) => hud.IsCovered || hud.ViewMode == UIPlay.ViewModes.Map
        || hud.BasePanel?.GetObjectNoLoad() is { IsLive: true, MissionsPanel.IsShowing: true }
        || hud.ExplorePanel?.GetObjectNoLoad() is { IsLive: true } explore && Array.Exists(explore.QSPanels, static kit => kit.IsExpanded);

    /// <summary>
    /// Holds dialogue back while a page is open, while the lamp of a base lights up, or while the screen fades to or from a film.
    /// </summary>
    private void WaitForPage(bool covered)
    {
        if (covered == _isCovered)
            return;
        _isCovered = covered;
        if (covered)
            AddContext(_pageAbove);
        else
            RemoveContext(_pageAbove);
    }

    /// <summary>Whether the whole text of a line was on the screen for more than the given seconds.</summary>
    private static bool IsRead(Instance line, float time) => line is { State.Value: Instance.States.Shown, IsSeen: true }
        && MathF.Min(line.TimeSinceState, (float)(CurrentTime - line.TemplateInstance.InstanceTime)) > time;

    /// <summary>
    /// Holds a line back that was waiting when a wave began, until the wave is over. Lines of the mission that the player's squad
    /// is on are shown all the same. Lines of a mission that the squad has left wait as well.
    /// </summary>
    protected override bool IsPutOff(Instance instance)
    {
        var mission = (instance.Parameters.Teller as Execution)?.Context as IScriptOwner;
        return !instance.IsSeen && (mission is { IsUnattended: true } || instance.StartTime <= _lastPeace && World is { IsInWave: true }
            && (UIPlay.Instance is not { IsAwayFromSquad: false, World.Squad.Mission: { } own } || !ReferenceEquals(own, mission)));
    }

    /// <summary>
    /// Ends lines that have been read. During a fight all lines end by themselves, so that the player can see the fight without a
    /// click.
    /// </summary>
    private void EndReadLines()
    {
        var (isInFight, isAwaited) = (Instances.Count > 0 && World is { IsInFight: true }, false);
        foreach (var line in Instances)
            isAwaited |= line is { IsActive: true, IsSeen: false, Parameters.IsRemark: false } && !IsPutOff(line);
        for (var i = 0; i < Instances.Count; i++)
            if (Instances[i] is { HasOptions: false } line && (isInFight || line.Parameters.IsRemark)
                && IsRead(line, (isAwaited && line.Parameters.IsRemark ? TimeToYield : TimeToLook) + TimeToReadLetter * line.Parameters.Text.Length))
            {
                EndDialogue(line);
                var box = line.TemplateInstance;
                UIPlay.Instance?.PlayDispatcher?.NotifyBoxClosed(line.Parameters.IsRemark ? box : box.DimPanel);
            }
    }

    private void ApplyMusicVolume(float volume, float fade)
    {
        var wanted = new AudioManagerKv.VolumeModifier(volume, 0);
        if (AudioManagerKv.Instance is not { } audio || !audio.IsAlive() || wanted == _volumeMod)
            return;
        if (_volumeMod != AudioManagerKv.VolumeModifier.Default)
            audio.RegisterMusicVolumeModifier(_volumeMod, false, fade);
        _volumeMod = wanted;
        if (_volumeMod != AudioManagerKv.VolumeModifier.Default)
            audio.RegisterMusicVolumeModifier(_volumeMod, true, fade);
    }
}
