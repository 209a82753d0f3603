namespace Kelmora.Missions;

public sealed partial class MissionCompiler
{
    [Flags]
    public enum CompileFlags
    {
        None = 0,

        /// <summary>The script itself waits for the squad to come.</summary>
        HasAwaitEnterArea = 1,

        /// <summary>The script itself says when the mission is complete.</summary>
        HasMissionComplete = 2,
    }

    /// <summary>Collects what has to be known of a script before it runs.</summary>
    public sealed class MetaCollector
    {
        private bool _hasNoAwaitArea;
        private CompileFlags _flags;

        public CompileFlags Flags => _hasNoAwaitArea ? _flags & ~CompileFlags.HasAwaitEnterArea : _flags;

        public TurretLevelDialogueCompiler.RequirementData TurretLevelRequirements { get; private set; } = TurretLevelDialogueCompiler.RequirementData.None;

        public void MarkFlag(CompileFlags flag) => _flags |= flag;

        /// <summary>Notes that the script does not wait for the squad, wherever in the script that stands.</summary>
        public void MarkNoAwaitArea() => _hasNoAwaitArea = true;

        public void MarkRequirement(TurretLevelDialogueCompiler.RequirementData requirement) => TurretLevelRequirements = requirement;
    }
}
