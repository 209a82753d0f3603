namespace Kelmora.ScriptingV2;

/// <content>The commands that begin a block. The argument of each is the condition of the block.</content>
public sealed partial class DefaultInstructions
{
    private static bool IsTrue(CommandContext context) => context.GetParameter<bool>(0);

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
                context.LeaveBlock();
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
                context.LeaveBlock();
        }
    }

    /// <summary>Keeps the script in the block, with all its effects, until the condition is false.</summary>
    public sealed class Hold : ICommandSustained
    {
        public void Sustain(CommandContext context)
        {
            if (IsTrue(context))
                context.Execution.HoldIn(context.Scope.Commands);
            else
                context.LeaveBlock();
        }
    }

    public sealed class If : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context)
        {
            if (!IsTrue(context))
                context.LeaveBlock();
        }
    }

    public sealed class Loop : ICommandSustained
    {
        public void Sustain(CommandContext context)
        {
            if (IsTrue(context))
                Repeat(context);
            else
                context.LeaveBlock();
        }
    }

    /// <summary>Checks the condition only at the end of each pass through the block.</summary>
    public sealed class LoopIf : ICommandSustained
    {
        public void Sustain(CommandContext context)
        {
            if (IsTrue(context))
                Repeat(context);
        }
    }
}
