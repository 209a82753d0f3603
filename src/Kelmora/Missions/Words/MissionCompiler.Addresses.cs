using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

// Finds things by their addresses: $Shore, Player, CommandPanel."Build", ActiveSegment.BuildingSlot(Mint).
public sealed partial class MissionCompiler
{
    public T? RequireVariable<T>(TextParser name, RoutineCompiler compiler) where T : class => RequireVariable(name, typeof(T), compiler) as T;

    /// <summary>The thing that a name stands for, in all missions or in this one. The name may have its dollar sign.</summary>
    /// <param name="compiler">Reports a name that is unknown, or stands for a thing of another type. The thing may be gone.</param>
    public object? RequireVariable(TextParser name, Type? type, RoutineCompiler? compiler)
    {
        name.DoWS();
        name.Match('$');
        var thing = Resolve(name, type);
        if (thing is null)
            compiler?.Report(name, Resolve(name, null) is null ? $"There is nothing called ${name.S}" : $"${name.S} is no {type?.Name}");
        return thing;
    }

    public T? RequireTarget<T>(TextParser address, RoutineCompiler compiler) where T : class => RequireTarget(address, typeof(T), compiler) as T;

    /// <summary>Finds the thing at an address, which is a row of names with points between them.</summary>
    public object? RequireTarget(TextParser address, Type? type, RoutineCompiler? compiler)
    {
        address.DoWS();
        if (!TakeStart(ref address, out var current))
        {
            var whole = address;
            if (!address.PeekMatch('"'))
            {
                var name = address.CreateSubUntil(".");
                if (address.IsAtEnd)
                    return RequireVariable(whole, type, compiler);
                current = RequireVariable(name, null, compiler);
            }
        }
        while (!address.IsAtEnd)
        {
            var isFirst = current is null;
            if (isFirst && !address.PeekMatch('"'))
                return null;
            current = TakeSegment(ref address, current);
            if (current is null || !address.Match('.'))
                break;
        }
        return VariableCollection.ConvertReference(current, type);
    }

    /// <summary>Reads one of the fixed names with which an address may begin.</summary>
    private static bool TakeStart(ref TextParser address, out object? current)
    {
        current = null;
        var isTaken = false;
        if (address.MatchWord("PlayUI"))
        {
            (isTaken, current) = (true, Game.Instance?.PlayUI);
            address.Match('.');
        }
        if (address.MatchWord("CommandPanel"))
        {
            (isTaken, current) = (true, Game.Instance?.PlayUI?.CommandUI?.GetObjectNoLoad());
            address.Match('.');
        }
        if (address.MatchWord("Player"))
        {
            (isTaken, current) = (true, Game.Instance?.Play?.World?.Soldier);
            address.Match('.');
        }
        if (address.MatchWord("ActiveSegment"))
        {
            (isTaken, current) = (true, Game.Instance?.PlayUI is { ViewMode: UIPlay.ViewModes.Base } screen ? screen.ActiveSegment : null);
            address.Match('.');
        }
        return isTaken;
    }

    private static object? TakeSegment(ref TextParser address, object? current)
    {
        if (address.PeekMatch('"'))
        {
            var name = address.CreateItem().S;
            return current switch
            {
                null => Scenes.FindObject(name)?.Transform,
                Component component => component.Transform.Find(name),
                Transform transform => transform.Find(name),
                _ => current,
            };
        }
        if (address.MatchWord("Entity"))
            return VariableCollection.ConvertReference<MonoEntity>(current);
        if (VariableCollection.ConvertReference<BaseSegment>(current) is { } segment)
        {
            if (segment.Activators.Length > 0 && address.MatchWord("Activator"))
                return segment.Activators[0].Transform;
            if (address.MatchArr("BuildingSlot", out var keyword, "("))
                return segment.FindBuildingSlot(keyword.TrimQuotes().S);
            if (address.MatchArr("Building", out var wanted))
                return segment.FindStructure(wanted.TrimQuotes().S);
        }
        address.CreateSubUntil(".", skipMarker: false);
        return current;
    }

    /// <summary>Whether the next word begins an address: a fixed name, or one of the mission.</summary>
    internal bool KnowsAddress(TextParser address) => TakeStart(ref address, out _) || KnowsVariable(address.CreateWord());

    private object? Resolve(TextParser name, Type? type) =>
        Instance?.System?.Variables is { } shared && shared.GetIndex(name) is >= 0 and var index
            ? shared.GetValueAs(index, type) : Instance?.ResolveReference(name, type);

    private bool KnowsVariable(TextParser name) => Instance?.System?.Variables?.GetIndex(name) >= 0 || Mission?.Variables?.GetIndex(name) >= 0;
}
