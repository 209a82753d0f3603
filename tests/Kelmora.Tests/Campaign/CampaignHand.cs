using Kelmora.Bases;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Menus;
using Kelmora.Store;
using Kelmora.Tests.Game;
using Kelmora.WorldLogic;

namespace Kelmora.Tests.Campaign;

/// <summary>
/// Plays the whole game as a player would, one deed at a time, and each takes its time: it looks after the bases that are lit,
/// spends what they earn, calls the waves, and goes out with the squad. It never takes what the game does not offer.
/// </summary>
internal sealed partial class CampaignHand(AuthoredGame game, Habits habits, CampaignDiary diary)
{
    private const int FramesPerSecond = 20;
    private const double Step = 1;
    private const int Stubborn = 60;

    private TimeSpan _sessionEnd = habits.Session;
    private int _seenErrors;
    private DialogBox? _openBox;
    private int _answers, _patience;

    // Whether the player looks at the squad or at the bases, and until when he is busy.
    private bool _isOut = true;
    private double _free, _outSince, _turned;
    private UIDialogue.Instance? _line;
    private double _lineRead;

    public static World World => AuthoredGame.Play.World!;
    public static List<BaseSegment> Bases => World.BaseSegmentSystem!.BaseSegments;
    private static Kelmora.Play Owner => AuthoredGame.Play;
    private static UIPlay? Hud => AuthoredGame.Game.PlayUI;

    /// <summary>True once the last mission is done, and the ferry comes in.</summary>
    public static bool IsOver => World.MissionSystemV2!.GetIsMissionComplete(World.MissionSystemV2.FindMission("last-lamp")!);

    /// <summary>True while a wave is fought, which the player watches to the end.</summary>
    private static bool IsBattle => World.BattleSystem!.CountBattlesWithNoResult() > 0;

    private double Now => diary.Now.TotalSeconds;

    public void Play(TimeSpan atMost, Func<bool>? until = null)
    {
        for (var end = diary.Now + atMost; diary.Now < end && until?.Invoke() != true;)
        {
            if (habits.Session > TimeSpan.Zero && diary.Now >= _sessionEnd)
                Leave();
            if (Now >= _free)
                Act();
            game.Run(Step, FramesPerSecond);
            diary.Now += TimeSpan.FromSeconds(Step);
            Observe();
        }
    }

    /// <summary>Closes the game, and starts it again after the player's absence.</summary>
    private void Leave()
    {
        game.Close(habits.Absence);
        game.Start();
        diary.Note($"back after {habits.Absence}");
        _sessionEnd = diary.Now + habits.Session;
        Forget();
    }

    /// <summary>Keeps the player busy for this many seconds.</summary>
    private void Take(double seconds) => _free = Math.Max(_free, Now) + seconds * habits.Haste;

    private void Act()
    {
        if (Listen())
            return;
        if (Hud?.ItemRevealRef?.GetObjectNoLoad() is { IsActive: true } reveal)
            reveal.Tapped();
        if (Hud?.ChestRevealRef?.GetObjectNoLoad() is { IsActive: true, IsOpen: false } chest)
        {
            chest.OpenChest();
            Take(Habits.Click);
            return;
        }
        if (Answer() || Hud is not { ViewMode: not UIPlay.ViewModes.Cinematic } || CatchBalloon() || Claim())
            return;
        if (_isOut ? Explore() : Keep())
            return;
        GoTo(!_isOut);
    }

    private void GoTo(bool isOut)
    {
        (_isOut, _turned) = (isOut, Now);
        Hud?.SetViewMode(isOut ? UIPlay.ViewModes.Explore : UIPlay.ViewModes.Base);
        if (isOut)
            _outSince = Now;
        Take(Habits.Turn);
    }

    /// <summary>Reads a spoken line, and closes it.</summary>
    private bool Listen()
    {
        if (Coordinator.DialogueUI is not { } talk || talk.Instances.Find(line => line.IsActive && line.TemplateInstance.Instance == line) is not { } line)
            return false;
        if (line != _line)
            (_line, _lineRead) = (line, Now + habits.Haste * (Habits.Notice + line.Parameters.Text.Length / Habits.Letters));
        if (Now >= _lineRead)
            line.EndDialogue(force: false);
        return true;
    }

    /// <summary>Looks after the bases. False when there is nothing to do, or the player has been there long enough.</summary>
    private bool Keep()
    {
        var bases = World.BaseSegmentSystem!.ActiveSegments.ToArray();
        // A poor player does his little where he was last, not at the first base.
        if (habits.IsPoor)
            Array.Reverse(bases);
        if (IsBattle)
            diary.Enjoy();
        // Once the first base has no wave left, its crates can wait for a while.
        if (Array.Exists(bases, segment => (segment != Bases[0] || GetWavesLeft(segment) > 0 || ++_patience % 3 == 0) && Tidy(segment)))
            Take(Habits.Click);
        else if (Bases[0].Level > 0 && Array.Exists(bases, PowerUp) || Shop() || Array.Exists(bases, PowerUp))
        {
            diary.Enjoy();
            Take(Habits.Choose);
            return true;
        }
        else if (Tidy(Bases[0]))
            Take(Habits.Click);
        else
            return IsBattle;
        // The player goes out again after a while, even if there are more crates.
        return IsBattle || Now - _turned < Habits.Round || Bases[0].Level == 0;
    }

    /// <summary>Deals with any box that lies over the game.</summary>
    private bool Answer()
    {
        foreach (var scene in Scenes.Loaded)
            foreach (var thing in scene.Roots)
            {
                var boxes = new List<DialogBox>();
                thing.GetBelow(boxes);
                foreach (var box in boxes)
                {
                    if (!box.IsActive || box.TimeSinceActivation < 0.5f)
                        continue;
                    if (box == _openBox && ++_answers == Stubborn)
                        diary.Note($"STUCK in {box.GetType().Name} {box.SceneObject.Name}, which does not close");
                    else if (box != _openBox)
                    {
                        (_openBox, _answers) = (box, 0);
                        Take(Habits.Page);
                        return true;
                    }
                    switch (box)
                    {
                        case DLG_Confirm question: question.Accept(); break;
                        case DLG_IdleIncome wages: wages.Claim(); break;
                        case DLG_BaseSegmentBonus gifts: TakeGift(gifts); break;
                        case UIAdvertSlide: continue;
                        default: box.Hide(); break;
                    }
                    return true;
                }
            }
        _openBox = null;
        return false;
    }

    private void TakeGift(DLG_BaseSegmentBonus gifts)
    {
        var cards = new List<UIStoreItem>();
        gifts.SceneObject.GetBelow(cards);
        if (cards.Find(card => card.Item.Item is not null) is not { } first)
            return;
        diary.First($"gift {first.Item.Item!.Name}");
        gifts.SelectItem(first);
    }

    private bool CatchBalloon()
    {
        foreach (var balloon in World.Entities.OfType<ESatellite>())
            if (balloon.State is ESatellite.States.Flying or ESatellite.States.Crashed)
            {
                balloon.Tap();
                Take(Habits.Click);
                return true;
            }
        return false;
    }

    private void Observe()
    {
        TakeCensus();
        var errors = game.Log.Errors;
        for (; _seenErrors < errors.Count; _seenErrors++)
            diary.Note($"ERROR {errors[_seenErrors]}");
        _isWornOut |= World.Soldier is { HitPoints: <= 0 };
        var isNew = false;
        foreach (var segment in Bases)
        {
            var name = segment.Configuration.Name;
            if (segment.IsActivated)
                isNew |= diary.First($"{name} lit");
            for (var level = 1; level <= segment.Level; level++)
                isNew |= diary.First($"{name} level {level + 1}");
            foreach (var structure in segment.Structures)
                if (structure is not ECrate and not EBuildingConstruction && segment.IsPowered)
                    isNew |= diary.First($"{(structure is ETurret turret ? $"turret {turret.GlobalLevel + 1}" : "building")} {structure.Type?.Name}");
        }
        foreach (var mission in World.MissionSystemV2!.AllMissions)
            if (World.MissionSystemV2.GetIsMissionComplete(mission))
                diary.First($"mission {mission.SceneObject.Name} done");
        foreach (var zone in World.Zones)
            if (zone.IsActivated)
                isNew |= diary.First($"zone {zone.SceneObject.Name}");
        if (isNew)
            Take(Habits.Marvel);
    }
}
