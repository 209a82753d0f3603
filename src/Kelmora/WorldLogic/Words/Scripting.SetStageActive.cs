using Kelmora.Bases;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

public sealed partial class Scripting
{
    /// <summary>Switches a base to one of its stages. The argument is the stage itself, or a thing in it.</summary>
    [ScriptWord("SetStageActive", typeof(BaseSegmentStage))]
    public sealed class SetStageActive : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context)
        {
            var value = context.GetParameter<object>(0);
            var stage = value as BaseSegmentStage ?? (value as MonoEntity)?.GetParentContainer<BaseSegmentStage>();
            stage?.Parent?.SetCurrentStage(stage);
        }
    }
}
