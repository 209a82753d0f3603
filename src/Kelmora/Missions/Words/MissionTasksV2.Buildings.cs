using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

// Words about buildings and the places for them.
public sealed partial class MissionTasksV2
{
    private static T? TakeComponent<T>(CommandContext context) where T : class =>
        VariableCollection.ConvertReference<T>(context.GetParameter<object>(0));

    /// <summary>A question about certain buildings.</summary>
    public abstract class BuildingQuery : ICommandValue, ICommandCompiler
    {
        public BaseSegment? Segment;

        /// <summary>The name of a kind, or one of its keywords.</summary>
        public string Filter = "";

        public bool IncludeUnpowered;

        /// <summary>True to count a building site as the building that it will be.</summary>
        public bool IncludeConstructing;

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler)
        {
            var command = (BuildingQuery)MemberwiseClone();
            command.Filter = TakeName(ref arguments);
            while (!arguments.IsAtEnd)
            {
                var option = arguments.TakeParameter();
                switch (option.Named.S.Trim())
                {
                    case "constructing": command.IncludeConstructing = option.Value.TakeBool(); break;
                    case "unpowered": command.IncludeUnpowered = option.Value.TakeBool(); break;
                    case "segment": command.Segment = MissionCompiler.Of(compiler).RequireVariable<BaseSegment>(option.Value, compiler); break;
                }
            }
            return compiler.PushCommand(command);
        }

        public abstract EvalVariable GetValue(CommandContext context);

        protected bool Matches(EBuilding building)
        {
            if (!building.IsPowered && !IncludeUnpowered)
                return false;
            var meant = IncludeConstructing && building is EBuildingConstruction site ? site.Instance : building;
            return meant?.Type?.HasKeyword(Filter) == true;
        }

        protected T? Find<T>(Func<BaseSegment, T?> find) where T : class
        {
            if (Segment is not null)
                return find(Segment);
            foreach (var segment in ActiveBases)
                if (find(segment) is { } found)
                    return found;
            return null;
        }
    }

    /// <summary>How many buildings there are: GetBuildingCount("Mint", segment: $Shore, constructing: true, unpowered: true).</summary>
    [ScriptWord("GetBuildingCount")]
    public sealed class GetBuildingCount : BuildingQuery
    {
        public override EvalVariable GetValue(CommandContext context)
        {
            var count = 0;
            foreach (var segment in Segment is { } meant ? [meant] : ActiveBases)
                foreach (var structure in segment.Structures)
                    if (Matches(structure))
                        count++;
            return count;
        }
    }

    /// <summary>The first building that fits. The arguments are those of GetBuildingCount.</summary>
    [ScriptWord("GetBuilding")]
    public sealed class GetBuilding : BuildingQuery
    {
        public override EvalVariable GetValue(CommandContext context) =>
            Find(FindIn) is { } building ? EvalVariable.CreateAny(building) : EvalVariable.Invalid;

        private EBuilding? FindIn(BaseSegment segment)
        {
            foreach (var structure in segment.Structures)
                if (Matches(structure))
                    return structure;
            return null;
        }
    }

    /// <summary>The first free place for a kind of building: GetSlot("Mint").</summary>
    [ScriptWord("GetSlot")]
    public sealed class GetSlot : BuildingQuery
    {
        public override EvalVariable GetValue(CommandContext context) =>
            Find(FindIn) is { } slot ? EvalVariable.CreateAny(slot) : EvalVariable.Invalid;

        private ESlotBase? FindIn(BaseSegment segment)
        {
            foreach (var slot in segment.Slots)
                if (slot is ESlotBuilding { HasBoundItem: false } building && building.GetIsAvailable() && building.HasOrContainsKeyword(Filter))
                    return slot;
            return null;
        }
    }

    /// <summary>The slot with an id of saved games: GetSlotByFileId("shore-t0", $Shore).</summary>
    [ScriptWord("GetSlotByFileId")]
    public sealed class GetSlotByFileId : ICommandValue, ICommandCompiler
    {
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) => compiler.PushCommand(this, 2,
            compiler.CompileArgument(ref arguments, typeof(string)) + compiler.PushObject(TakeVariable<BaseSegment>(ref arguments, compiler)));

        public EvalVariable GetValue(CommandContext context)
        {
            var id = context.GetParameter<string>(0);
            if (context.GetParameter<object>(1) is BaseSegment segment)
                foreach (var slot in segment.Slots)
                    if (slot.FileId == id)
                        return EvalVariable.CreateAny(slot);
            return EvalVariable.Invalid;
        }
    }

    /// <summary>The level of a building, turret or base.</summary>
    [ScriptWord("GetLevel", typeof(IEntityLevel))]
    public sealed class GetLevel : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) => TakeComponent<IEntityLevel>(context) is { } thing ? thing.Level : EvalVariable.Invalid;
    }

    /// <summary>Whether the player can pay for the next level of a thing.</summary>
    [ScriptWord("CanAffordLevel", typeof(IEntityLevel))]
    public sealed class CanAffordLevel : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) =>
            TakeComponent<IEntityLevelable>(context) is { } thing && context.GetVariable<Play>() is { } play
                ? play.CanAfford(thing.GetLevelUpCost()) : EvalVariable.Invalid;
    }

    /// <summary>Whether the player can pay for what would be built in a slot.</summary>
    [ScriptWord("GetCanAfford", typeof(ESlotBuilding))]
    public sealed class GetCanAfford : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) =>
            TakeComponent<ESlotBuilding>(context) is { } slot && context.GetVariable<Play>()?.CanAfford(slot.GetBuildingCost(null)) == true;
    }

    /// <summary>Whether a building is finished.</summary>
    [ScriptWord("GetIsBuilt", typeof(IEntityBuildState))]
    public sealed class GetIsBuilt : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) => TakeComponent<IEntityBuildState>(context)?.BuildState == BuildStates.Built;
    }

    /// <summary>Whether the work on a building has not begun.</summary>
    [ScriptWord("GetIsUnbuilt", typeof(IEntityBuildState))]
    public sealed class GetIsUnbuilt : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) => TakeComponent<IEntityBuildState>(context)?.BuildState == BuildStates.Unbuilt;
    }

    /// <summary>Puts a finished building into a slot, at once and for nothing, in place of what was there.</summary>
    [ScriptWord("ForceBuild", typeof(ESlotBase), typeof(string))]
    public sealed class ForceBuild : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context)
        {
            var slot = TakeComponent<ESlotBase>(context);
            var name = context.GetParameter<string>(1) ?? "";
            var known = context.GetVariable<Play>()?.AllStructures;
            var template = known?.FindByFileId(name) ?? known?.FindByName(name);
            if (template is not null && slot is not null)
            {
                slot.BoundItem?.DestroySelf();
                MonoEntityExt.Create(template, slot).BindToSlot(slot, animateBind: true);
            }
            else
                Log.Error($"Failed to build: {template} at {slot}");
        }
    }
}
