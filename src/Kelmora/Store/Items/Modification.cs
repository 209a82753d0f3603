namespace Kelmora.Store;

/// <summary>
/// The effect of owning an item, as commands that a store carries out. Continuous commands apply while the item is
/// owned, and are applied again whenever the purchases change. Instantaneous commands run once.
/// </summary>
public partial class Modification : Asset
{
    /// <summary>The commands as text, one per line.</summary>
    public string CommandString = "";

    public CommandData[] Commands = [];

    /// <summary>The names of the store classes in which this has an effect.</summary>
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

    /// <summary>The store in which commands run, and their result.</summary>
    public struct CommandContext
    {
        public StoreContext Store;

        /// <summary>True for a check that changes nothing.</summary>
        public bool IsValidation;

        /// <summary>The result of a comparison.</summary>
        public bool Result;
    }

    /// <summary>Applies the continuous commands. Returns true when the store knows all of them.</summary>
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

    /// <summary>True when the store knows every command.</summary>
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

    /// <summary>Runs the instantaneous commands. Returns true when all of them have succeeded.</summary>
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
