using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

public sealed partial class TurretLevelDialogueCompiler
{
    /// <summary>How good the turrets have to be before a remark is made or a mission begins.</summary>
    /// <param name="MegaLevel">The place in the chain of the base with the great lamp; -1 for none.</param>
    /// <param name="TurretLevel">The level of all turrets taken together, where each level is worth four of the one below; -1 for
    /// any.</param>
    /// <param name="Important">True to prefer it to others that became due with it.</param>
    public readonly record struct RequirementData(float MegaLevel, float TurretLevel, bool Important)
    {
        public static readonly RequirementData None = new(-1, -1, false);

        public RequirementData() : this(-1, -1, false)
        {
        }

        /// <summary>The level of the best turret that is named; -1 for any.</summary>
        public int Kind => (int)MathF.Floor(TurretLevel + 0.001f);

        /// <summary>Reads "mega(1) turret("Welder", "Foghorn") important"; true when mega or turret is there.</summary>
        public static bool Parse(ref TextParser parser, RoutineCompiler compiler, out RequirementData requirement)
        {
            requirement = None;
            var hasMega = parser.MatchArr("mega", out var mega, "(");
            if (hasMega)
                requirement = requirement with { MegaLevel = mega.TakeInt() - 1 };
            var hasTurret = parser.MatchArr("turret", out var levels, "(");
            if (hasTurret && Sum(levels, compiler) is not 0 and var sum)
                requirement = requirement with { TurretLevel = MathF.Log(sum) / MathF.Log(4) };
            if (parser.MatchWord("important"))
                requirement = requirement with { Important = true };
            return hasMega || hasTurret;
        }

        public bool IsReady(in World.LevelData levels) =>
            MegaLevel < levels.MegaLevel || !(MegaLevel > levels.MegaLevel) && levels.CumulativeLevel4 >= TurretLevel;

        public override string ToString() => $"Mega{MegaLevel} Turret{TurretLevel}";

        /// <summary>
        /// The level at which a kind of turret begins, by the kind's name: it rises when a kind is added below. A number counts from 1.
        /// </summary>
        public static int TakeLevel(ref TextParser arguments, RoutineCompiler compiler)
        {
            var kind = arguments.TakeParameter().Value.TrimQuotes();
            if (kind.GetValueType() == TextParser.ValueTypes.Numeric)
                return kind.TakeInt() - 1;
            if (Game.Instance?.Play?.FindTurretLevel(kind.S) is { } level)
                return level;
            compiler.Report(kind, $"No turret is called {kind.S}");
            return None.Kind;
        }

        private static long Sum(TextParser levels, RoutineCompiler compiler)
        {
            var sum = 0L;
            while (!levels.IsAtEnd)
                if (TakeLevel(ref levels, compiler) is >= 0 and var level)
                    sum += 1L << (2 * (level & 31));
            return sum;
        }
    }
}
