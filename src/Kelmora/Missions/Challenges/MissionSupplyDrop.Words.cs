using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.ScriptingV2;
using Kelmora.Units;

namespace Kelmora.Missions;

// What only the script of a drop can say.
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

    /// <summary>What came down.</summary>
    public sealed class CommandGetSupplyDrop : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) => EvalVariable.CreateAny(Self(context)?.SupplyPickup);
    }

    /// <summary>What is in it.</summary>
    public sealed class CommandGetSupplyReward : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) => EvalVariable.CreateAny(Self(context)?.RequireReward().Item);
    }

    /// <summary>How long it is still there, as a text.</summary>
    [ScriptWord("GetSupplyTimerStr")]
    public sealed class CommandGetSupplyTimerStr : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) =>
            TextExt.StringifyTime(Self(context)?.Timer ?? default, TextExt.TimeFormat.NormalMinutesPlus);
    }

    /// <summary>Whether it comes down right now. One that was there when the game was left is no news.</summary>
    [ScriptWord("GetIsComingDown")]
    public sealed class CommandGetIsComingDown : ICommandValue
    {
        private const int Seconds = 8;

        public EvalVariable GetValue(CommandContext context) =>
            Self(context) is { } drop && (drop.ExpireDuration - drop.Timer).TotalSeconds < Seconds;
    }

    /// <summary>Gives the squad what is in it. Weapons are put on at once.</summary>
    [ScriptWord("DeliverReward")]
    public sealed class CommandDeliverReward : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context)
        {
            if (Self(context) is not { IsDelivered: false } drop || drop.RequireReward() is not { Store: { } store, Item: { } item })
                return;
            drop.IsDelivered = true;
            store.ForcePurchase(item);
            if (item is EI_Weapon weapon)
                context.GetVariable<World>()?.Play?.Squad?.TryToEquip(weapon);
        }
    }
}
