using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

// Switches of the game. Each is on while at least one open block asks for it.
public sealed partial class MissionTasksV2
{
    /// <summary>A switch that is counted up when its block opens, and down when the block ends.</summary>
    public abstract class Switch : ICommandInvoke
    {
        public void Register(CommandContext context, bool enable)
        {
            if (context.GetVariable<Play>() is { } play)
                GetCount(ref play.Configuration) += GetStep(context, enable);
        }

        protected abstract ref int GetCount(ref Play.PlayConfiguration configuration);
        protected virtual int GetStep(CommandContext context, bool enable) => enable ? 1 : -1;
    }

    /// <summary>Stops the music while its block lasts.</summary>
    [ScriptWord("DisableMusic")]
    public sealed class DisableMusic : Switch
    {
        protected override ref int GetCount(ref Play.PlayConfiguration configuration) => ref configuration.DisableMusicRef;
    }

    /// <summary>Makes a battle that is called wait until the block has ended.</summary>
    [ScriptWord("AwaitBattleBegin")]
    public sealed class AwaitBattleBegin : Switch
    {
        protected override ref int GetCount(ref Play.PlayConfiguration configuration) => ref configuration.DisableBeaconSpawnsRef;
    }

    /// <summary>Sends no base any crates while its block lasts.</summary>
    [ScriptWord("DisableCrates")]
    public sealed class DisableCrates : Switch
    {
        protected override ref int GetCount(ref Play.PlayConfiguration configuration) => ref configuration.DisableCratesRef;
    }

    /// <summary>Sends crates within seconds while its block lasts.</summary>
    [ScriptWord("QuickCrates")]
    public sealed class QuickCrates : Switch
    {
        protected override ref int GetCount(ref Play.PlayConfiguration configuration) => ref configuration.QuickCratesRef;
    }

    /// <summary>Hides notices of missions while its block lasts. With false as its argument it works the other way round.</summary>
    [ScriptWord("DisableMissionNotifications")]
    public sealed class DisableMissionNotifications : Switch, ICommandCompiler
    {
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            arguments.IsAtEnd ? compiler.PushCommand(this) : compiler.PushCommand(this, 1, compiler.CompileArgument(ref arguments, typeof(bool)));

        protected override ref int GetCount(ref Play.PlayConfiguration configuration) => ref configuration.DisableMissionNotifRef;

        protected override int GetStep(CommandContext context, bool enable) =>
            enable == (context.ParameterCount == 0 || context.GetParameter<bool>(0)) ? 1 : -1;
    }

    /// <summary>A switch for the icons over things of the base that the player looks at.</summary>
    public abstract class IconSwitch : ICommandInvoke
    {
        public void Register(CommandContext context, bool enable) => SetAsync(enable).Forget();

        protected abstract ref int GetCount(Hud.UIPlay screen);

        private async System.Threading.Tasks.ValueTask SetAsync(bool enable)
        {
            if (Game.Instance?.PlayUIRef is { } reference && await reference is { } screen)
                GetCount(screen) += enable ? 1 : -1;
        }
    }

    /// <summary>Shows icons over the crates of the base.</summary>
    [ScriptWord("EnableCrateIcons")]
    public sealed class EnableCrateIcons : IconSwitch
    {
        protected override ref int GetCount(Hud.UIPlay screen) => ref screen.Configuration.EnableCrateIconsRef;
    }

    /// <summary>Hides the icons that propose a slot to build in, because something else comes first.</summary>
    [ScriptWord("DisableBuildingIcons")]
    public sealed class DisableBuildingIcons : IconSwitch
    {
        protected override ref int GetCount(Hud.UIPlay screen) => ref screen.Configuration.DisableBuildingIconsRef;
    }
}
