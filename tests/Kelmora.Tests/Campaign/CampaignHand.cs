using Kelmora.Bases;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Menus;
using Kelmora.Missions;
using Kelmora.Store;
using Kelmora.Tests.Game;
using Kelmora.WorldLogic;

namespace Kelmora.Tests.Campaign;

/// <summary>
/// Plays the whole game as a player would, one deed at a time: it looks after the bases that are lit, spends what they earn,
/// calls the waves, and does the missions in their order. It never takes what the game does not offer.
/// </summary>
internal sealed partial class CampaignHand(AuthoredGame game, Habits habits, CampaignDiary diary)
{
    private const int FramesPerSecond = 20;
    private const int Stubborn = 60;

    private TimeSpan _sessionEnd = habits.Session;
    private int _seenErrors;
    private DialogBox? _openBox;
    private int _answers;

    public static World World => AuthoredGame.Play.World!;
    public static List<BaseSegment> Bases => World.BaseSegmentSystem!.BaseSegments;
    private static Kelmora.Play Owner => AuthoredGame.Play;
    private static UIPlay? Hud => AuthoredGame.Game.PlayUI;

    /// <summary>The last mission is done, and the ferry comes in.</summary>
    public static bool IsOver => World.MissionSystemV2!.GetIsMissionComplete(World.MissionSystemV2.FindMission("last-lamp")!);

    public void Play(TimeSpan atMost, Func<bool>? until = null)
    {
        for (var end = diary.Now + atMost; diary.Now < end && until?.Invoke() != true;)
        {
            if (habits.Session > TimeSpan.Zero && diary.Now >= _sessionEnd)
                Leave();
            Act();
            game.Run(habits.Pace, FramesPerSecond);
            diary.Now += TimeSpan.FromSeconds(habits.Pace);
            Observe();
        }
    }

    /// <summary>Closes the window, and comes back another time.</summary>
    private void Leave()
    {
        game.Close(habits.Absence);
        game.Start();
        diary.Note($"back after {habits.Absence}");
        _sessionEnd = diary.Now + habits.Session;
        Forget();
    }

    private void Act()
    {
        Coordinator.DialogueUI?.EndDialogue();
        if (Hud?.ChestRevealRef?.GetObjectNoLoad() is { IsActive: true, IsOpen: false } chest)
            chest.OpenChest();
        if (Answer())
            return;
        if (Hud is not { ViewMode: not UIPlay.ViewModes.Cinematic })
            return;
        Explore();
        CatchBalloon();
        foreach (var segment in World.BaseSegmentSystem!.ActiveSegments.ToArray())
            if (Tidy(segment))
                return;
        if (Spend())
            return;
        foreach (var segment in World.BaseSegmentSystem!.ActiveSegments.ToArray())
            if (PowerUp(segment))
                return;
    }

    /// <summary>Deals with whatever lies over the game.</summary>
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
                        (_openBox, _answers) = (box, 0);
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

    private static void CatchBalloon()
    {
        foreach (var balloon in World.Entities.OfType<ESatellite>())
            if (balloon.State is ESatellite.States.Flying or ESatellite.States.Crashed)
            {
                balloon.Tap();
                return;
            }
    }

    private void Observe()
    {
        TakeCensus();
        var errors = game.Log.Errors;
        for (; _seenErrors < errors.Count; _seenErrors++)
            diary.Note($"ERROR {errors[_seenErrors]}");
        foreach (var segment in Bases)
        {
            var name = segment.Configuration.Name;
            if (segment.IsActivated)
                diary.First($"{name} lit");
            for (var level = 1; level <= segment.Level; level++)
                diary.First($"{name} level {level + 1}");
            foreach (var structure in segment.Structures)
                if (structure is not ECrate and not EBuildingConstruction && segment.IsPowered)
                    diary.First($"{(structure is ETurret turret ? $"turret {turret.GlobalLevel + 1}" : "building")} {structure.Type?.Name}");
        }
        foreach (var mission in World.MissionSystemV2!.AllMissions)
            if (World.MissionSystemV2.GetIsMissionComplete(mission))
                diary.First($"mission {mission.SceneObject.Name} done");
    }
}
