/*
 * Names the conditions of an evaluation: running, finished or stalled.
 */
namespace Kelmora.ScriptingV2;

public enum EvaluationStates { Running, Finished, Stalled }
