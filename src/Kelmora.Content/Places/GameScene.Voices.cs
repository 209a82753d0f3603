using Kelmora.Bases;
using Kelmora.Content.Missions;
using Kelmora.Foundation;
using Kelmora.Missions;
using Kelmora.ScriptingV2;
using Kelmora.WorldLogic;

namespace Kelmora.Content.Places;

// What people say between missions: about new kinds of turrets, and when something happens to a base.
internal static partial class GameScene
{
    /// <summary>
    /// The remarks on kinds of turrets, in their order. Each comes when the first turret of its kind stands, or when the turrets are
    /// worth a little more than full slots of the kind before.
    /// </summary>
    private static readonly string[] TurretVoices =
        ["stapler", "nailer", "sprinkler", "foghorn", "welder", "slingshot", "arc-lamp", "thresher", "searchlight", "sunlamp", "great-lamp"];

    private static void BuildVoices(Play play)
    {
        var world = play.World!;
        var voices = play.DialogueManager = play.SceneObject.Add(new DialogueManager
        {
            Variables = world.MissionSystemV2!.Variables,
            // Remarks wait while a mission has something to say.
            TurretDlgBusy = new BusyReference { Name = "Remark", Importance = Busy.Id_PreConversation },
            TurretDialogue = Array.ConvertAll(TurretVoices, static turret => Voice("turrets", turret)),
        });
        voices.BaseDeactivated = Tell("dark");
        voices.BaseReactivated = Tell("lit");
        voices.TurretMeta = Array.ConvertAll(voices.TurretDialogue, dialogue =>
        {
            var compiler = new TurretLevelDialogueCompiler(voices);
            compiler.Compile(dialogue);
            return compiler.Requirements;
        });

        // Where a mission speaks when the base is lit, there is no other line for that. A wave with null begins without
        // a line.
        AddVoices("shore", begins: [null, "runners", "gardener"], held: [null, null, "held"]);
        AddVoices("hilltop", begins: ["begins"], held: ["held"]);
        // Two Welders may light the base before the mission that asks for them.
        AddVoices("ridge", begins: ["begins"], held: ["held"], lit: "lit", new WC_Not { Condition = MissionMaker.Level("Hilltop", 5) });
        AddVoices("lighthouse", begins: ["begins"], held: ["held"], lit: "lit");

        // Something that can happen at any base, several times. Each time, another line is said.
        static DialogueChannel Tell(string what) =>
            new(new DialogueSet([Voice("bases", $"{what}-1"), Voice("bases", $"{what}-2"), Voice("bases", $"{what}-3")]));

        // Remarks on things that are found on the way, once in each run of the game.
        AddRemark("shells", "shell", MissionMaker.Level("Shore", 2));
        AddRemark("gems", "gem", IsFirst("gems"));
        AddRemark("barrels", "barrel", IsFirst("barrels"));

        // Only the first one gets a remark, so that the player doesn't hear it again on another day.
        static WorldCondition IsFirst(string things) => new WC_ValueGEqual
        {
            Name = $"First of the {things}", Statistic = new WV_ActivatablesProgress { FileId = things },
            Comparison = WC_ValueGEqual.CompareFunction.LessEqual, Value = 1,
        };

        void AddRemark(string things, string line, WorldCondition? condition = null) =>
            Array.Find(world.Activatables, each => each?.FileId == things)!.SceneObject
                .Add(new ActivatableDialogue { DialogueChannel = new(new DialogueSet([Voice("finds", line)], new(condition))) });

        void AddVoices(string segment, string?[] begins, string?[] held, string? lit = null, WorldCondition? whenLit = null)
        {
            var bases = new List<BaseSegment>();
            world.GetBelow(bases, includeOff: true);
            var home = bases.Find(each => each.FileId == segment)!;
            // Each line says what was missing.
            var lost = new string[home.BattleConfiguration!.Waves.Length];
            for (var wave = 0; wave < lost.Length; wave++)
                lost[wave] = $"lost-{wave + 1}";
            home.Dialogue = home.SceneObject.Add(new BaseDialogue
            {
                BaseActivated = new(new DialogueSet([Voice(segment, lit)], new(whenLit))),
                BaseBeginWave = Say(begins),
                BaseEndWaveSuccess = Say(held),
                BaseEndWaveFailure = Say(lost),
            });

            DialogueChannel Say(params string?[] lines) => new(new DialogueSet(Array.ConvertAll(lines, line => Voice(segment, line))));
        }
    }

    private static RoutineReference Voice(string who, string? line) => new(line is null ? null : $"voices/{who}/{line}");
}
