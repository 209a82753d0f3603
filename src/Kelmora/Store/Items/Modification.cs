namespace Kelmora.Store;

/// <summary>
/// What owning something does: commands that a store context carries out. Continuous ones hold for as long as it is
/// owned and are applied anew whenever purchases change; instantaneous ones happen once.
/// </summary>
public partial class Modification : Asset
{
    /// <summary>The commands as they were written, one a line.</summary>
    public string CommandString = "";

    public CommandData[] Commands = [];

    /// <summary>The classes of store contexts that this is meant for.</summary>
    public string[] ValidContexts = [];

    public enum Operators
    {
        Nop = 0,
        Equal = 1,
        AddEquals = 2,
        SubEquals = 3,
        MulEqual = 4,
        DivEqual = 5,
        Compare = 6,
    }

    public readonly record struct CommandData(string Field, Operators Operator, string Value)
    {
        public ModificationTypes Type { get; init; }

        public static CommandData Identity => new("", Operators.Nop, "");

        public enum ModificationTypes
        {
            None = 0,
            Instantaneous = 1,
            Continuous = 2,
        }
    }

    /// <summary>Goes along with one run of the commands.</summary>
    public struct CommandContext
    {
        public StoreContext Store;

        /// <summary>A dry run, which changes nothing.</summary>
        public bool IsValidation;

        /// <summary>Set by comparisons.</summary>
        public bool Result;
    }

    /// <summary>Carries out what holds while it is owned. All commands run; true when all were understood.</summary>
    public virtual bool Apply(StoreContext context)
    {
        var isApplied = true;
        foreach (var command in Commands)
        {
            var run = new CommandContext { Store = context };
            if (command.Type == CommandData.ModificationTypes.Continuous)
                isApplied &= ApplyCommand(command, ref run);
        }
        return isApplied;
    }

    /// <summary>Whether the context understands every command.</summary>
    public virtual bool Verify(StoreContext context)
    {
        foreach (var command in Commands)
        {
            var run = new CommandContext { Store = context, IsValidation = true };
            var isKnown = command.Type switch
            {
                CommandData.ModificationTypes.Continuous => ApplyCommand(command, ref run),
                CommandData.ModificationTypes.Instantaneous => InvokeCommand(command, ref run),
                _ => true,
            };
            if (!isKnown || run.Result)
                return false;
        }
        return true;
    }

    /// <summary>Carries out what happens once.</summary>
    public virtual bool Invoke(StoreContext context)
    {
        var isInvoked = true;
        var run = new CommandContext { Store = context };
        foreach (var command in Commands)
            if (command.Type == CommandData.ModificationTypes.Instantaneous)
                isInvoked &= InvokeCommand(command, ref run);
        return isInvoked;
    }

    public bool ApplyCommand(in CommandData command, ref CommandContext context) => context.Store.ApplyCommand(command, ref context);
    public bool InvokeCommand(in CommandData command, ref CommandContext context) => context.Store.InvokeCommand(command, ref context);
}
