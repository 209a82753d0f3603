using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

// Words about what is open on the screen.
public sealed partial class MissionTasksV2
{
    private static GUIManager? CommandPanel => Game.Instance?.PlayUI?.CommandUI?.GetObjectNoLoad();

    /// <summary>Whether a page of the command panel is open: the one with the name, or without a name any: IsCommandMenuActive("Build").</summary>
    [ScriptWord("IsCommandMenuActive")]
    public sealed class IsCommandMenuActive : ICommandValue, ICommandCompiler
    {
        public string PanelName = "";

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(new IsCommandMenuActive { PanelName = TakeName(ref arguments) });

        public EvalVariable GetValue(CommandContext context) =>
            CommandPanel?.Active is { } page && (PanelName.Length == 0 || page.SceneObject.Name == PanelName);
    }

    /// <summary>Opens a page of the command panel, or goes back to its first: SetCommandMenu("TAB_Bag").</summary>
    [ScriptWord("SetCommandMenu")]
    public sealed class SetCommandMenu : ICommandInvokeOnce, ICommandCompiler
    {
        public string PanelName = "";

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(new SetCommandMenu { PanelName = TakeName(ref arguments) });

        public void Invoke(CommandContext context)
        {
            if (CommandPanel is not { } panel)
                return;
            if (PanelName.Length > 0 && panel.Transform.Find(PanelName)?.SceneObject.Get<UIPage>() is { } page)
                page.NavigateToSelf();
            else
                panel.RevertToEntry();
        }
    }

    /// <summary>Whether a message is open that waits to be read.</summary>
    [ScriptWord("IsDialogBoxActive")]
    public sealed class IsDialogBoxActive : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) =>
            Game.Instance?.PlayUI?.DLG_MessageRef?.ResolveObject() is { Manager.Active: not null };
    }
}
