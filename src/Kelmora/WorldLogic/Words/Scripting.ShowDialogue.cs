using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.ScriptingV2;
using Kelmora.Units;

namespace Kelmora.WorldLogic;

public sealed partial class Scripting
{
    /// <summary>
    /// Shows a line of dialogue, and waits until the player has read it: Dialogue($Scout, "Land."). The
    /// speaker and the squad turn to each other. For a soldier who has fallen, another one says the line. When
    /// all have fallen, the line waits.
    /// </summary>
    /// <remarks>
    /// Each place where the command is used shows one line at a time, even when several executions run the script.
    /// </remarks>
    [ScriptWord("Dialogue")]
    public sealed class ShowDialogue : ICommandInvoke, ICommandSustained, ICommandLoud, ICommandCompiler
    {
        private const float TurnSpeed = 400;
        private const int MostFlags = 10;

        private string? _templateName;
        private UIDialogue.Parameters _parameters = new(null, "", "");
        private bool _mayComeBack;
        private bool _isActive;
        private bool _isWaiting;
        private int _shows;
        private UIDialogue.Instance? _instance;
        private Action? _markRead;
        private Component? _source;
        private MonoEntity? _target;

        /// <summary>Whether the speaker and the squad turn to each other. By default both do.</summary>
        public InteractFlags Flags { get; private set; } = (InteractFlags)byte.MaxValue;

        [Flags]
        public enum InteractFlags : byte
        {
            None = 0,
            SourceFacing = 1,
            TargetFacing = 2,
        }

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler)
        {
            var command = new ShowDialogue { _mayComeBack = compiler.MayComeBack };
            var values = compiler.Accept();
            for (var unnamed = 0; !arguments.IsAtEnd;)
            {
                var argument = arguments.TakeParameter();
                var name = argument.Named.IsValid ? argument.Named.S.Trim() : unnamed++ switch { 0 => "title", 1 => "text", _ => "" };
                if (name is "title" or "text")
                    values += compiler.CompileExpression(ref argument.Value, name == "title" ? typeof(MonoEntity) : null);
                else
                    command.SetOption(name, argument.Value);
            }
            return compiler.PushCommand(command, 2, values);
        }

        public void Register(CommandContext context, bool enable)
        {
            _isActive = enable;
            _isWaiting = false;
            if (!enable)
            {
                CutShort();
                return;
            }
            _target = FindEntity(context.GetParameter<object>(0));
            _source = context.GetVariable<Squad>();
            _isWaiting = !FindSpeaker();
            var mission = context.GetVariable<IScriptOwner>();
            _parameters = _parameters with
            {
                Template = null,
                Teller = context.Execution,
                Title = _target?.Name ?? GetText(context, 0),
                Text = GetText(context, 1),
                IsRemark = mission is null,
            };
            // A question has to be answered each time, so it isn't remembered as read.
            var memory = _parameters.Options is { Count: > 0 } ? null : mission;
            var text = _parameters.Text;
            _markRead = memory is null ? null : () => memory.MarkRead(text);
            _isActive = _mayComeBack || memory?.IsPast(text) != true;
            if (_isActive && !_isWaiting)
                Show(++_shows).Forget();
        }

        public void Sustain(CommandContext context)
        {
            // The speaker may have fallen before the line was shown.
            if (_instance is { IsActive: true, IsSeen: false } && _target is ESoldier { IsDead: true })
            {
                CutShort();
                _isWaiting = true;
            }
            if (_isActive && _isWaiting && FindSpeaker())
            {
                _isWaiting = false;
                _parameters = _parameters with { Title = _target!.Name };
                Show(++_shows).Forget();
            }
            FaceEachOther();
            if (_instance?.IsActive ?? _isActive)
                context.SetStalled();
        }

        /// <summary>Ends the line early. It doesn't count as read then.</summary>
        private void CutShort()
        {
            if (_instance is not null)
            {
                _instance.OnEnd -= _markRead;
                _instance.EndDialogue(force: true);
            }
            _instance = null;
        }

        /// <summary>
        /// Replaces a fallen speaker by another soldier. Returns false when all soldiers have fallen.
        /// </summary>
        private bool FindSpeaker()
        {
            if (_target is not ESoldier { IsDead: true })
                return true;
            foreach (var soldier in Game.Instance?.Play.Squad?.Soldiers ?? [])
                if (!soldier.IsDead)
                {
                    _target = soldier;
                    return true;
                }
            return false;
        }

        private void SetOption(string name, TextParser value)
        {
            switch (name)
            {
                case "template":
                    _templateName = value.TrimQuotes().S;
                    break;
                case "options":
                    var options = new List<string>();
                    for (var list = value.PeekMatch('[') ? value.CreateItem() : value; !list.IsAtEnd;)
                        options.Add(list.TakeParameter().Value.TrimQuotes().S);
                    _parameters = _parameters with { Options = options };
                    break;
                case "flags":
                    Flags = InteractFlags.None;
                    var flags = value.S.Split('|', StringSplitOptions.TrimEntries);
                    for (var i = 0; i < flags.Length && i < MostFlags; i++)
                        Flags |= flags[i] switch
                        {
                            nameof(InteractFlags.SourceFacing) => InteractFlags.SourceFacing,
                            nameof(InteractFlags.TargetFacing) => InteractFlags.TargetFacing,
                            _ => InteractFlags.None,
                        };
                    break;
            }
        }

        /// <summary>
        /// Shows the line when its panel has been loaded, if the line wasn't ended meanwhile. A line that can't be
        /// shown counts as finished, so that the mission can go on.
        /// </summary>
        private async ValueTask Show(int show)
        {
            try
            {
                var hud = Game.Instance?.PlayUIRef is { } reference ? await reference : null;
                var panel = hud?.DialogueUI is { } dialogue ? await dialogue : null;
                if (!_isActive || show != _shows || !panel.IsAlive())
                    return;
                _parameters = _parameters with { Template = _parameters.Template ?? ChooseTemplate(panel) };
                _instance = panel.BeginDialogue(_parameters);
                if (_instance is not null)
                    _instance.OnEnd += _markRead;
            }
            finally
            {
                if (show == _shows)
                    _isActive = _instance is not null;
            }
        }

        /// <summary>
        /// Chooses the layout of the line: the one that the script names, or else the speaker's own, the one for his
        /// name, the one for his kind, or the default.
        /// </summary>
        private UIDialogueTemplate? ChooseTemplate(UIDialogueKv panel)
        {
            UIDialogueTemplate? template = null;
            if (_templateName is not null && (template = panel.GetTemplate(_templateName, useDefault: false)) is null)
                Log.Error($"Failed to find template {_templateName}");
            if (template is null && _target is IDialogueHelper helper && helper.GetDlgTemplate() is { Length: > 0 } own)
                template = panel.GetTemplate(own, useDefault: false);
            if (template is null && panel.GetTemplateOverride(_parameters.Title) is { Length: > 0 } other)
                template = panel.GetTemplate(other, useDefault: false);
            if (_target is EAINPC or ESoldier)
            {
                template ??= panel.DefaultNPCTemplate;
                if (template is UIDialogueWithAvatar avatar)
                    template = avatar.Require((EUnit)_target);
            }
            return template ?? panel.DefaultTemplate;
        }

        /// <summary>
        /// Turns the speaker and the squad to each other, but only when the line is visible. Before that
        /// they may still be fighting.
        /// </summary>
        private void FaceEachOther()
        {
            if (Flags == InteractFlags.None || _instance is { IsSeen: false } || _source is null || _target is null
                || GenericTarget.FromComponent(_source).TryGetWorldPosition() is not { } source
                || GenericTarget.FromComponent(_target).TryGetWorldPosition() is not { } target)
                return;
            var way = (source - target) with { Y = 0 };
            // A speaker who is aiming at a target doesn't turn away from it.
            if (Flags.HasFlag(InteractFlags.TargetFacing) && _target is not EUnit { CurrentTarget.Target.IsSet: true })
                Face(_target.Transform, way);
            if (Flags.HasFlag(InteractFlags.SourceFacing))
                Face(_source.Transform, -way);
        }

        private static void Face(Transform transform, Vector3 way)
        {
            var goal = Turn.Look(way);
            if (Turn.Between(transform.Rotation, goal) is > 0 and var angle)
                transform.Rotation = Quaternion.Slerp(transform.Rotation, goal, MathF.Min(1, TurnSpeed * Clock.FrameTime / angle));
        }

        /// <summary>Returns an argument as text. Null and missing values give an empty text.</summary>
        private static string GetText(CommandContext context, int parameter)
        {
            var value = context.GetParameter<EvalVariable>(parameter);
            return !value.IsValid || value.IsObjectPool && value.ConvertTo<object>() is null ? "" : value.ToString();
        }

        private static MonoEntity? FindEntity(object? value) => value switch
        {
            MonoEntity entity => entity,
            Component component => component.Get<MonoEntity>(),
            Transform transform => transform.SceneObject.Get<MonoEntity>(),
            SceneObject thing => thing.Get<MonoEntity>(),
            _ => null,
        };
    }
}
