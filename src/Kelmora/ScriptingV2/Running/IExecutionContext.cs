namespace Kelmora.ScriptingV2;

/// <summary>Marks what a script can run for. Commands ask it for whatever else it is.</summary>
public interface IExecutionContext;
