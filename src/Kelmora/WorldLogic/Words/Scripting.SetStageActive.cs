using Kelmora.Bases;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

public sealed partial class Scripting
{
    /// <summary>Turns a base to one of its stages: to the stage itself, or to that of a thing in it.</summary>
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
