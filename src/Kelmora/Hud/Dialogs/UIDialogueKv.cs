using Kelmora.Engine.Devices;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Rendering;
using Kelmora.ScriptingV2;
using Kelmora.WorldLogic;

namespace Kelmora.Hud;

/// <summary>Speech with faces. The music is low while anybody speaks.</summary>
public sealed class UIDialogueKv : UIDialogue
{
    private const float RecoveryRate = 2;

    // Whoever builds or fights looks up late. While somebody waits to speak, only reading counts.
    private const float TimeToLook = 5;
    private const float TimeToYield = 1;
    private const float TimeToReadLetter = 0.06f;

    /// <summary>For people without a template of their own.</summary>
    public UIDialogueWithAvatar? DefaultNPCTemplate;

    /// <summary>The part of the music that is taken away.</summary>
    public float DialogueMusicDampen = 0.6f;

    // Higher than that of a panel in the HUD.
    private readonly DialogContext _pageAbove = new(200);
    private bool _isCovered;
    private bool _goesOnBySpace;
    private double _lastPeace;
    private AudioManagerKv.VolumeModifier _volumeMod = AudioManagerKv.VolumeModifier.Default;
    private float _musicVolume = 1;

    private static World? World => Game.Instance?.Play.World;

    protected override void OnFrame()
    {
        base.OnFrame();
        WaitForPage(UIPlay.Instance is { } hud && (IsPageOpen(hud) || hud.IsWatchingLampWake) || BusyChannel.Default.CurrentBusyId >= Busy.Id_Endgame
            || CinematicManagerKv.IsFading);
        if (World is not { IsInWave: true })
            _lastPeace = CurrentTime;
        // Held, Space turns the view.
        if (InputState.WentDown(Key.Space))
            _goesOnBySpace = !_isCovered;
        _goesOnBySpace &= !InputState.IsHeld(MouseButton.Left);
        // Whoever walks by keys need not reach for the mouse.
        if (!_isCovered && (InputState.WentUp(Key.Space) && _goesOnBySpace || InputState.WentDown(Key.Enter)))
            DefaultNPCTemplate?.DimPanel?.GoOn();
    }

    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        EndReadLines();
        _musicVolume = MathF.Min(UIDialogueTemplate.HasActiveTemplates ? 1 - DialogueMusicDampen : 1, _musicVolume + RecoveryRate * DeltaTime);
        ApplyMusicVolume(_musicVolume, fade: -1);
    }

    /// <summary>The panel goes to sleep after the last line, before the music is back.</summary>
    protected override void OnDisable()
    {
        _musicVolume = 1;
        ApplyMusicVolume(_musicVolume, fade: DialogueMusicDampen / RecoveryRate);
        WaitForPage(false);
        base.OnDisable();
    }

    /// <summary>The kit, and the missions of a base, are listed where people speak.</summary>
    internal static bool IsPageOpen(UIPlay hud) => hud.IsCovered || hud.ViewMode == UIPlay.ViewModes.Map
        || hud.BasePanel?.GetObjectNoLoad() is { IsLive: true, MissionsPanel.IsShowing: true }
        || hud.ExplorePanel?.GetObjectNoLoad() is { IsLive: true } explore && Array.Exists(explore.QSPanels, static kit => kit.IsExpanded);

    /// <summary>
    /// A line that begins behind a page, over a lamp that wakes, or while the picture fades to a film or back, is shown once that is over.
    /// A line that the player has read before does not come back.
    /// </summary>
    private void WaitForPage(bool covered)
    {
        if (covered == _isCovered)
            return;
        _isCovered = covered;
        if (!covered)
        {
            RemoveContext(_pageAbove);
            return;
        }
        foreach (var line in Instances)
            if (!line.HasOptions && IsRead(line, TimeToYield))
                EndDialogue(line);
        AddContext(_pageAbove);
    }

    /// <summary>Whether all of it has been on the screen for long enough.</summary>
    private static bool IsRead(Instance line, float time) => line is { State.Value: Instance.States.Shown, IsSeen: true }
        && MathF.Min(line.TimeSinceState, (float)(CurrentTime - line.TemplateInstance.InstanceTime)) > time;

    /// <summary>
    /// What waited behind a panel until the horde was called is no news for the middle of a wave, but for whoever is with the squad at that
    /// very mission: it waits for the line. Of one that he has left he hears nothing.
    /// </summary>
    protected override bool IsPutOff(Instance instance)
    {
        var mission = (instance.Parameters.Teller as Execution)?.Context as IScriptOwner;
        return !instance.IsSeen && (mission is { IsUnattended: true } || instance.StartTime <= _lastPeace && World is { IsInWave: true }
            && (UIPlay.Instance is not { IsAwayFromSquad: false, World.Squad.Mission: { } own } || !ReferenceEquals(own, mission)));
    }

    /// <summary>Ends the lines that have been read: nobody has to click remarks away, nor anything else to see a fight.</summary>
    private void EndReadLines()
    {
        var (isInFight, isAwaited) = (Instances.Count > 0 && World is { IsInFight: true }, false);
        foreach (var line in Instances)
            isAwaited |= line is { IsActive: true, IsSeen: false, Parameters.IsRemark: false } && !IsPutOff(line);
        for (var i = 0; i < Instances.Count; i++)
            if (Instances[i] is { HasOptions: false } line && (isInFight || line.Parameters.IsRemark)
                && IsRead(line, (isAwaited && line.Parameters.IsRemark ? TimeToYield : TimeToLook) + TimeToReadLetter * line.Parameters.Text.Length))
                EndDialogue(line);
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
