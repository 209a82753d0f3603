using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

public sealed partial class TurretLevelDialogueCompiler
{
    /// <summary>How far the turrets have to be before something is said or begun.</summary>
    /// <param name="MegaLevel">The place in the chain of the base with the great lamp; -1 for none.</param>
    /// <param name="TurretLevel">All turrets taken together, each level worth four of the one below; -1 for any.</param>
    /// <param name="Important">Said before others that became due with it.</param>
    public readonly record struct RequirementData(float MegaLevel, float TurretLevel, bool Important)
    {
        public static readonly RequirementData None = new(-1, -1, false);

        public RequirementData() : this(-1, -1, false)
        {
        }

        /// <summary>The level of the best turret that it names; -1 for any.</summary>
        public int Kind => (int)MathF.Floor(TurretLevel + 0.001f);

        /// <summary>Reads "mega(1) turret("Welder", "Foghorn") important"; true when one of the first two is there.</summary>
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

        /// <summary>From which a kind begins, by its name: another one below it moves it up. A number counts from 1.</summary>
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
