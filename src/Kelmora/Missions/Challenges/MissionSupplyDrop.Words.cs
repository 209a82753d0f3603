using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.ScriptingV2;
using Kelmora.Units;

namespace Kelmora.Missions;

// Words that only the script of a drop has.
public partial class MissionSupplyDrop : IMissionCompiler
{
    private static readonly WordTable Words = new(typeof(MissionSupplyDrop));

    public CompileResult Compile(ref TextParser parser, RoutineCompiler compiler, MissionCompiler mission)
    {
        if (parser.MatchWord("$SupplyDrop"))
            return compiler.PushCommand<CommandGetSupplyDrop>();
        if (parser.MatchWord("$SupplyReward"))
            return compiler.PushCommand<CommandGetSupplyReward>();
        return Words.Compile(ref parser, compiler);
    }

    private static SupplyInstance? Self(CommandContext context) => context.Context as SupplyInstance;

    /// <summary>The drop that came down.</summary>
    public sealed class CommandGetSupplyDrop : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) => EvalVariable.CreateAny(Self(context)?.SupplyPickup);
    }

    /// <summary>The contents of the drop.</summary>
    public sealed class CommandGetSupplyReward : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) => EvalVariable.CreateAny(Self(context)?.RequireReward().Item);
    }

    /// <summary>The time until the drop is gone, as a text.</summary>
    [ScriptWord("GetSupplyTimerStr")]
    public sealed class CommandGetSupplyTimerStr : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) =>
            TextExt.StringifyTime(Self(context)?.Timer ?? default, TextExt.TimeFormat.NormalMinutesPlus);
    }

    /// <summary>Whether the drop comes down right now. False for one that was there when the game was loaded.</summary>
    [ScriptWord("GetIsComingDown")]
    public sealed class CommandGetIsComingDown : ICommandValue
    {
        private const int Seconds = 8;

        public EvalVariable GetValue(CommandContext context) =>
            Self(context) is { } drop && (drop.ExpireDuration - drop.Timer).TotalSeconds < Seconds;
    }

    /// <summary>Gives the squad the contents of the drop. A weapon is put on at once, unless the one in hand is dearer.</summary>
    [ScriptWord("DeliverReward")]
    public sealed class CommandDeliverReward : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context)
        {
            if (Self(context) is not { IsDelivered: false } drop || drop.RequireReward() is not { Store: { } store, Item: { } item })
                return;
            drop.IsDelivered = true;
            store.ForcePurchase(item);
            if (item is EI_Weapon weapon && context.GetVariable<World>()?.Play?.Squad is { Soldiers: [var hero, ..] } squad
                && !(hero.Weapon?.GetTier(0).Cost.Amount > weapon.GetTier(0).Cost.Amount))
                squad.TryToEquip(weapon);
        }
    }
}
