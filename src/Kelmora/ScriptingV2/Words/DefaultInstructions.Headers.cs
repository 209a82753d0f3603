namespace Kelmora.ScriptingV2;

/// <content>The commands that head a block. Each is given the block's condition.</content>
public sealed partial class DefaultInstructions
{
    private static bool IsTrue(CommandContext context) => context.GetParameter<bool>(0);

    private static void Leave(CommandContext context) => context.Execution.SetMinimumCommand(context.Scope.Commands.EndI);

    private static void Repeat(CommandContext context)
    {
        var (begin, end) = context.Scope.Commands;
        context.Execution.SetLoopCommand(begin, end - 1);
    }

    public sealed class When : ICommandSustained
    {
        public void Sustain(CommandContext context)
        {
            if (!IsTrue(context))
                Leave(context);
        }
    }

    public sealed class WhenCancel : ICommandSustained
    {
        public void Sustain(CommandContext context)
        {
            var routine = context.Execution.Routine;
            var afterCancel = routine.Scopes[context.Scope.ParentScopeI].Commands.EndI;

            if (IsTrue(context))
                context.Execution.SetLoopCommand(afterCancel, routine.FindLastCommand(context.Scope.Commands));
            else if (context.IsFrontier)
                context.Execution.SetMinimumCommand(afterCancel);
            else
                Leave(context);
        }
    }

    /// <summary>Stays in the block, what it began still open, until the condition fails.</summary>
    public sealed class Hold : ICommandSustained
    {
        public void Sustain(CommandContext context)
        {
            if (IsTrue(context))
                context.Execution.HoldIn(context.Scope.Commands);
            else
                Leave(context);
        }
    }

    public sealed class If : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context)
        {
            if (!IsTrue(context))
                Leave(context);
        }
    }

    public sealed class Loop : ICommandSustained
    {
        public void Sustain(CommandContext context)
        {
            if (IsTrue(context))
                Repeat(context);
            else
                Leave(context);
        }
    }

    /// <summary>Asks only when the body is done.</summary>
    public sealed class LoopIf : ICommandSustained
    {
        public void Sustain(CommandContext context)
        {
            if (IsTrue(context))
                Repeat(context);
        }
    }
}
