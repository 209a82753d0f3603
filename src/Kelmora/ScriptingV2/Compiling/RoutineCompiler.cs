using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>
/// Turns one script text into a <see cref="Routine"/>. The language itself is declarations, assignments and operators;
/// every other word comes from the instruction compiler in use.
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

    /// <summary>The words that the script may use.</summary>
    public IInstructionCompiler Instructions { get; }

    /// <summary>
    /// A compiler for one text. Each text has its own, because scripts compile others from inside their commands.
    /// </summary>
    /// <param name="instructions">The built-in words when none are given.</param>
    /// <param name="name">What the script is called in the log.</param>
    public static RoutineCompiler Initialise(IInstructionCompiler? instructions = null, string name = "script") =>
        new(instructions, name);

    public static Routine? Compile(string text, IInstructionCompiler? instructions = null, string name = "script") =>
        Compile(new TextParser(text), instructions, name);

    public static Routine? Compile(TextParser text, IInstructionCompiler? instructions = null, string name = "script") =>
        Initialise(instructions, name).CompileRoutine(text);

    /// <summary>Looks the text up among those of the current language.</summary>
    public static Routine? Compile(RoutineReference reference, IInstructionCompiler? instructions = null)
    {
        if (reference.RequireAsset() is { } text)
            return Compile(text, instructions, reference.ToString());

        Log.Error($"Could not find {reference}");
        return null;
    }

    /// <summary>
    /// Compiles a whole text. Mistakes are logged with their place, and what stands before them still works; null when
    /// compiling had to be given up.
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

    /// <summary>Joins the sub-routines, in their order, and the main program.</summary>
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
