using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>
/// Compiles the text of a script into a <see cref="Routine"/>. It handles declarations, assignments and operators
/// itself, and leaves all other words to its instruction compiler.
/// </summary>
public sealed partial class RoutineCompiler
{
    private readonly string _name;
    private readonly List<object?> _values = [];
    private readonly List<Variable> _variables = [];
    private readonly List<ProgramPart> _subRoutines = [];
    private readonly ProgramPart _main = new("");
    private ProgramPart _part;
    private int _variableCount;
    private int _userDataCount;
    private int _userDataObjCount;

    private RoutineCompiler(IInstructionCompiler? instructions, string name)
    {
        Instructions = instructions ?? DefaultInstructions.Default;
        _name = name;
        _part = _main;
    }

    /// <summary>The words that the script can use.</summary>
    public IInstructionCompiler Instructions { get; }

    /// <summary>
    /// Creates a compiler for one text. Each text needs its own, because commands can compile other scripts.
    /// </summary>
    /// <param name="instructions">The words that the script can use; null for the built-in ones.</param>
    /// <param name="name">The name of the script in error messages.</param>
    public static RoutineCompiler Initialise(IInstructionCompiler? instructions = null, string name = "script") =>
        new(instructions, name);

    public static Routine? Compile(string text, IInstructionCompiler? instructions = null, string name = "script") =>
        Compile(new TextParser(text), instructions, name);

    public static Routine? Compile(TextParser text, IInstructionCompiler? instructions = null, string name = "script") =>
        Initialise(instructions, name).CompileRoutine(text);

    /// <summary>Compiles the referenced text in the current language.</summary>
    public static Routine? Compile(RoutineReference reference, IInstructionCompiler? instructions = null)
    {
        if (reference.RequireAsset() is { } text)
            return Compile(text, instructions, reference.ToString());

        Log.Error($"Could not find {reference}");
        return null;
    }

    /// <summary>
    /// Compiles a whole text. Errors are logged with their position, and the commands before them still work. Returns
    /// null when the compiling had to be stopped.
    /// </summary>
    public Routine? CompileRoutine(TextParser text)
    {
        _position = text;
        try
        {
            CompileCommands(ref text);
            return GenerateRoutine();
        }
        catch (Exception error)
        {
            Report(_position, error.Message);
            if (error is not ScriptException)
                Log.Exception(error);
            return null;
        }
    }

    /// <summary>Joins the sub-routines and the main program into one routine.</summary>
    public Routine GenerateRoutine()
    {
        var program = new List<byte>();
        var commands = new List<Command>();
        var scopes = new List<Scope>();
        var subRoutines = new List<SubRoutine>();

        foreach (var part in _subRoutines)
        {
            subRoutines.Add(new SubRoutine(part.Name, scopes.Count, scopes.Count + part.Scopes.Count));
            Append(part);
        }

        var startCmd = commands.Count;
        Append(_main);

        return new Routine
        {
            Name = _name,
            Values = _values.ToArray(),
            Program = program.ToArray(),
            Commands = commands.ToArray(),
            Scopes = scopes.ToArray(),
            SubRoutines = subRoutines.ToArray(),
            Variables = _variables.Count > 0 ? _variables.ToArray() : null,
            UserDataCount = _userDataCount,
            UserDataObjCount = _userDataObjCount,
            VariableCount = _variableCount,
            StartCmd = startCmd,
        };

        void Append(ProgramPart part)
        {
            var (firstByte, firstCommand, firstScope) = (program.Count, commands.Count, scopes.Count);
            program.AddRange(part.Program);

            foreach (var command in part.Commands)
                commands.Add(command with { ProgramI = firstByte + command.ProgramI, ScopeI = Move(command.ScopeI) });

            foreach (var scope in part.Scopes)
            {
                var (begin, end) = scope.Commands;
                scopes.Add(new Scope(scope.Depth, Move(scope.ParentScopeI), new CommandRange(firstCommand + begin, firstCommand + end)));
            }

            int Move(int scopeI) => scopeI < 0 ? -1 : firstScope + scopeI;
        }
    }
}
