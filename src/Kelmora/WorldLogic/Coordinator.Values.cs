/*
 * Turns a name read from a script into a value. GetValue goes through the NamedValues table from
 * the top, and the first entry that fits either reads a value directly or is called with the
 * arguments in its brackets. The helpers take these arguments from one parser passed by ref, so
 * the order of their calls is the order of the arguments in the script. Nearly all data comes from
 * the current World, and a missing world or system gives an empty list, null, a fixed number or
 * EvalVariable.Invalid instead of an exception.
 */
using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

// The values that scripts of the coordinator can read by name.
public sealed partial class Coordinator
{
    /// <summary>
    /// Only handed to TakeInt. Whether the level matters is decided by hasLevel in CountTurrets, so
    /// a level of 0 written in a script is compared like other levels.
    /// </summary>
    private const int AnyLevel = 0;

    // The first matching name is used, so "Player" has to stand before "Play".
    private static readonly NamedValue[] NamedValues =
    [
        new("Game", static _ => EvalVariable.CreateAny(Game.Instance)),
        new("Player", static _ => EvalVariable.CreateAny(World?.Soldier)),
        new("Squad", static _ => EvalVariable.CreateAny(World?.Squad)),
        new("Play", static _ => EvalVariable.CreateAny(Play)),
        new("Stats", static _ => EvalVariable.CreateAny(World?.ChallengeSystem)),
        new("IsDialogueActive", static _ => DialogueUI?.GetIsActive() == true),
        new("TargetableBaseCount", static _ => CountBases(ActiveBases, static segment => segment.IsAttackTaget)),
        new("ActivatingBaseCount", static _ => CountBases(Bases, static segment =>
            segment is { Activators.Length: > 0, Mode: BaseSegment.Modes.Triggered })),
        new("MaxBaseLevel", static _ => GetMaxBaseLevel()),
        new("IsCommandMenuActive", static (_, arguments) =>
            PlayUI?.CommandUI?.Instance?.Active is { } page && TakeName(ref arguments) == page.SceneObject.Name),
        new("GetBaseStatus", static (_, arguments) => FindBase(ref arguments)?.Mode.ToString()),
        new("GetBaseLevel", static (_, arguments) => FindBase(ref arguments) is { } segment ? GetBaseLevel(segment) : EvalVariable.Invalid),
        new("GetBaseCrateCount", static (_, arguments) => CountCrates(ref arguments)),
        new("GetBaseTurretCount", static (_, arguments) => CountTurrets(ref arguments)),
        new("GetMaxTurretLevel", static (_, arguments) => FindBase(ref arguments)?.GetMaxTurretLevel(poweredOnly: true) ?? -1),
        new("GetZombieCount", static (_, arguments) => CountZombies(ref arguments)),
        new("GetZombieTotal", static (_, arguments) => FindZombies(arguments).Count),
        new("GetBuildingCount", static (_, arguments) => CountBuildings(ref arguments)),
        new("GetLevel", static (_, arguments) =>
            GetObjectByAddress(ref arguments).Component is IEntityLevel thing ? thing.Level : EvalVariable.Invalid),
        new("ActiveBattleCount", static (_, _) => World?.BattleSystem?.CountBattlesWithNoResult() ?? 0),
        new("GetProgression", static (coordinator, arguments) => coordinator.GetProgression(TakeName(ref arguments))),
        new("GetDistanceTo", static (_, arguments) =>
            World?.Squad is { } squad && GetObjectByAddress(ref arguments).TryGetWorldPosition() is { } place
                ? Vector3.Distance(squad.GetPosition(), place) : EvalVariable.Invalid),
        new("GetPurchaseCount", static (_, arguments) =>
            FindItem(TakeName(ref arguments)) is { IsValid: true } item ? item.GetPurchaseCount() : EvalVariable.Invalid),
    ];

    /// <summary>
    /// Without a world this is an empty list, so counts become 0 and FindBase returns null.
    /// </summary>
    private static IReadOnlyList<BaseSegment> Bases => World?.BaseSegmentSystem?.BaseSegments ?? [];
    private static IReadOnlyList<BaseSegment> ActiveBases => World?.BaseSegmentSystem?.ActiveSegments ?? [];

    /// <summary>A value that scripts can read by name, or call with arguments in brackets.</summary>
    private readonly record struct NamedValue(string Name, Func<Coordinator, EvalVariable>? Get, Func<Coordinator, TextParser, EvalVariable>? Call)
    {
        /// <summary>
        /// The two constructors set either Get or Call and leave the other null, which GetValue
        /// relies on. The number of lambda parameters in the table picks the constructor.
        /// </summary>
        public NamedValue(string name, Func<Coordinator, EvalVariable> get) : this(name, get, null) { }
        public NamedValue(string name, Func<Coordinator, TextParser, EvalVariable> call) : this(name, null, call) { }
    }

    public override EvalVariable GetValue(ref TextParser name)
    {
        foreach (var value in NamedValues)
        {
            if (value.Call is { } call)
            {
                // An entry with arguments needs the opening bracket after its name. Without it,
                // the search goes on with the next entry.
                if (name.MatchArr(value.Name, out var arguments, "("))
                    return call(this, arguments);
            }
            else if (name.Match(value.Name))
            {
                return value.Get!(this);
            }
        }
        return EvalVariable.Invalid;
    }

    /// <summary>
    /// Moves the caller's parser past the parameter, so a second call reads the next one.
    /// </summary>
    private static string TakeName(ref TextParser arguments) => arguments.TakeParameter().Value.TrimQuotes().S;

    /// <summary>
    /// Finds a base by its name in quotes or by its index. For anything else, the first base is used.
    /// </summary>
    private static BaseSegment? FindBase(ref TextParser arguments)
    {
        var wanted = arguments.TakeParameter().Value;
        if (wanted.GetValueType() == TextParser.ValueTypes.String)
        {
            var name = wanted.TrimQuotes().S;
            // If several living bases share the name, the first in the list is used. If none has
            // it, the code below falls back to index 0.
            foreach (var segment in Bases)
                if (segment.IsAlive() && segment.SceneObject.Name == name)
                    return segment;
        }
        // With three bases, 2 gives the third one, while 3 or -1 is out of range and gives the
        // first. Null is returned only when there are no bases.
        var index = wanted.GetValueType() == TextParser.ValueTypes.Numeric ? wanted.TakeInt() : 0;
        return Bases.Count == 0 ? null : Bases[index >= 0 && index < Bases.Count ? index : 0];
    }

    private static int CountBases(IReadOnlyList<BaseSegment> bases, Func<BaseSegment, bool> isMeant)
    {
        var count = 0;
        foreach (var segment in bases)
            if (segment.IsAlive() && isMeant(segment))
                count++;
        return count;
    }

    /// <summary>The level of a base. The fraction is the progress towards the next level.</summary>
    private static float GetBaseLevel(BaseSegment segment)
    {
        // Level 2 with a progress of 0.25 gives 2.25. The clamp keeps the result between the level
        // and the next one, and without valid progress the level is returned alone.
        var progress = World?.UpgradeSystem?.GetUpgradeProgress(segment, segment.Level) ?? UpgradeSystem.UpgradeProgress.Invalid;
        return segment.Level + (progress.IsValid ? Scalar.Clamp01(progress.Progress) : 0);
    }

    private static float GetMaxBaseLevel()
    {
        // Stays -1 when there are no active bases, which a script can tell apart from a base at
        // level 0.
        var highest = -1f;
        foreach (var segment in ActiveBases)
            if (GetBaseLevel(segment) is var level && level > highest)
                highest = level;
        return highest;
    }

    private static int CountCrates(ref TextParser arguments)
    {
        var segment = FindBase(ref arguments);
        // Has to follow FindBase, which takes the base from the front of the arguments. Without
        // the flag, closed crates count too.
        var mustOpen = TakeFlag(arguments, "openable");
        return Count(segment, structure => structure is ECrate crate && (!mustOpen || crate.CanBeOpened()));
    }

    private static int CountTurrets(ref TextParser arguments)
    {
        var segment = FindBase(ref arguments);
        // Must be read after the base was taken and before the level is, because both calls move
        // the parser. With only a base given, its powered turrets of all levels count; with a base
        // and 3, just those whose GlobalLevel is 3.
        var hasLevel = !arguments.IsAtEnd;
        var level = arguments.TakeParameter().Value.TakeInt(AnyLevel);
        return Count(segment, structure => structure is ETurret { IsPowered: true } turret && (!hasLevel || turret.GlobalLevel == level));
    }

    private static int CountBuildings(ref TextParser arguments)
    {
        var keyword = TakeName(ref arguments);
        // Both searches have to start right after the keyword, so TakeFlag gets the parser without
        // ref.
        var (constructing, unpowered) = (TakeFlag(arguments, "constructing"), TakeFlag(arguments, "unpowered"));
        var count = 0;
        foreach (var segment in ActiveBases)
            count += Count(segment, structure =>
            {
                // The flag adds unpowered buildings to the powered ones; it doesn't select them
                // alone.
                if (structure is not EBuilding building || !building.IsPowered && !unpowered)
                    return false;
                // From here the keyword is looked up on the building under construction, but the
                // power check above was made on the construction itself.
                if (constructing && building is EBuildingConstruction { Instance: { } future })
                    building = future;
                return building.Type?.HasKeyword(keyword) == true;
            });
        return count;
    }

    /// <summary>
    /// A null segment counts as one without structures, so callers can pass the result of FindBase
    /// unchecked.
    /// </summary>
    private static int Count(BaseSegment? segment, Func<MonoEntity, bool> isMeant)
    {
        var count = 0;
        foreach (var structure in segment?.Structures ?? [])
            if (isMeant(structure))
                count++;
        return count;
    }

    private static bool TakeFlag(TextParser arguments, string name)
    {
        // Skips parameters with other names, so flags can stand in any order. The first one with
        // the name decides, and its value is read, so a flag can also be switched off explicitly.
        // A missing flag is false.
        while (!arguments.IsAtEnd)
            if (arguments.TakeParameter() is var parameter && parameter.Named.Equals(name))
                return parameter.Value.TakeBool();
        return false;
    }

    /// <summary>
    /// Needs the instance, unlike the other helpers, because progressions register themselves with
    /// a coordinator. Of several with the same name, the first registered is used.
    /// </summary>
    private EvalVariable GetProgression(string name)
    {
        foreach (var progression in _progressions)
            if (progression.SceneObject.Name == name)
                return progression.Counter;
        Log.Error($"Failed to find progression {name}", this);
        return EvalVariable.Invalid;
    }
}
