using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Menus;
using Kelmora.ScriptingV2;
using Kelmora.Store;
using Kelmora.Units;
using Kelmora.WorldLogic;

namespace Kelmora.Missions;

// Words for items, mines, and what has been counted.
public sealed partial class MissionTasksV2
{
    /// <summary>Makes sure that at least so many finds lie at a mine: RequireMineSpawnCount($Mine, 3).</summary>
    [ScriptWord("RequireMineSpawnCount")]
    public sealed class RequireMineSpawnCount : ICommandInvokeOnce, ICommandCompiler
    {
        private const int Usual = 3;

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) => compiler.PushCommand(this, 2,
            compiler.PushObject(TakeVariable<EIAPMine>(ref arguments, compiler)) + compiler.PushConstant(arguments.TakeParameter().Value.TakeInt(Usual)));

        public void Invoke(CommandContext context)
        {
            if (context.GetParameter<object>(0) is EIAPMine mine && mine.IsAlive())
                mine.RequireSpawned(context.GetParameter<int>(1));
        }
    }

    /// <summary>How many finds lie at a mine: GetMineSpawnCount($Mine).</summary>
    [ScriptWord("GetMineSpawnCount")]
    public sealed class GetMineSpawnCount : ICommandValue, ICommandCompiler
    {
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(this, 1, compiler.PushObject(TakeVariable<EIAPMine>(ref arguments, compiler)));

        public EvalVariable GetValue(CommandContext context) => (context.GetParameter<object>(0) as EIAPMine)?.SpawnedCount ?? 0;
    }

    /// <summary>How often an item was bought: GetPurchaseCount("firework").</summary>
    [ScriptWord("GetPurchaseCount")]
    public sealed class GetPurchaseCount : ICommandValue, ICommandCompiler
    {
        public Coordinator.StoreItemBinding Item;

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(new GetPurchaseCount { Item = Coordinator.FindItem(TakeName(ref arguments)) });

        public EvalVariable GetValue(CommandContext context) => Item.GetPurchaseCount();
    }

    /// <summary>Gives the hero an item for nothing: ForcePurchaseItem("firework").</summary>
    [ScriptWord("ForcePurchaseItem")]
    public sealed class ForcePurchaseItem : ICommandInvokeOnce, ICommandCompiler
    {
        public bool Equip = true;
        public bool ShowDlg;
        public Coordinator.StoreItemBinding Item;

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler)
        {
            var name = arguments.TakeParameter().Value.TrimQuotes();
            var command = new ForcePurchaseItem { Item = Coordinator.FindItem(name.S) };
            if (!command.Item.IsValid)
                compiler.Report(name, $"No store sells {name.S}");
            while (!arguments.IsAtEnd)
            {
                var option = arguments.TakeParameter();
                if (option.Named.Equals("equip"))
                    command.Equip = option.Value.TakeBool();
                else if (option.Named.Equals("showdlg"))
                    command.ShowDlg = option.Value.TakeBool();
            }
            return compiler.PushCommand(command);
        }

        public void Invoke(CommandContext context)
        {
            if (!Item.IsValid)
                return;
            Item.ForcePurchase();
            if (Equip && Item.Item is EI_Weapon weapon)
                Game.Instance?.Play?.World?.Squad?.TryToEquip(weapon);
            if (ShowDlg)
                Game.Instance?.PlayUI?.ShowRevealDialog(Item.Item);
        }
    }

    /// <summary>The item that the store sells under a name, as an argument for other words: GetStoreItem("firework").</summary>
    [ScriptWord("GetStoreItem")]
    public sealed class GetStoreItem : ICommandInvokeOnce, ICommandCompiler
    {
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushObject(Coordinator.FindItem(TakeName(ref arguments)).Item);

        /// <summary>Does nothing: the item itself was compiled into the script.</summary>
        public void Invoke(CommandContext context) { }
    }

    /// <summary>Shows a chest with an item in it, and waits until the player has opened it.</summary>
    [ScriptWord("ShowChestReveal", typeof(StoreItem))]
    public sealed class ShowChestReveal : ICommandInvokeOnce, ICommandSustained
    {
        public void Invoke(CommandContext context)
        {
            if (context.GetParameter<object>(0) is not StoreItem item || context.GetVariable<UIPlay>() is not { } hud)
                return;
            if (hud.IsAwayFromSquad && context.Context is MissionInstanceV2 { Mission.Display: var display })
            {
                var tier = item.GetTier(0);
                // Money has been paid by now: a chest that is opened minutes later would seem to pay it again.
                var isMoney = tier.Modification is IModifierWithAmount;
                hud.ShowNotice(
                    display.Name,
                    $"Your squad has it. {(isMoney ? UIStoreItem.ModifyString(tier.Modification, tier.Description ?? "") : "Go out to them and open it.")}",
                    display.Icon,
                    isTrue: () => isMoney || hud.IsAwayFromSquad);
                if (isMoney)
                    return;
            }
            hud.ShowChestRevealDialog(item, isOutside: true);
        }

        public void Sustain(CommandContext context)
        {
            if (context.GetParameter<object>(0) is StoreItem && context.GetVariable<UIPlay>() is { ChestRevealRef: { IsValid: true } reference }
                && reference.GetObjectNoLoad() is null or { IsActive: true, IsOpen: false })
                context.SetStalled();
        }
    }

    /// <summary>How many battles are being fought.</summary>
    [ScriptWord("ActiveBattleCount")]
    public sealed class ActiveBattleCount : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) => context.GetVariable<World>()?.BattleSystem?.CountBattlesWithNoResult() ?? 0;
    }

    /// <summary>The present count of a progression.</summary>
    [ScriptWord("GetProgression", typeof(WorldProgression))]
    public sealed class GetProgression : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) =>
            context.GetParameter<object>(0) is WorldProgression progression ? progression.Counter : EvalVariable.Invalid;
    }
}
