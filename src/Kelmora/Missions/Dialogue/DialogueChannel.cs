using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

/// <summary>The talks about one kind of event, in sets, the most important first.</summary>
public struct DialogueChannel(params DialogueSet[] dialogue)
{
    public DialogueSet[]? Dialogue = dialogue;

    private Instance[]? _instances;

    private struct Instance
    {
        /// <summary>The index behind the last talk that was used, so that none is repeated.</summary>
        public int Counter;
    }

    /// <summary>
    /// The next talk of the first set that has one, or the talk with a number; an invalid one when there is nothing to say.
    /// </summary>
    /// <param name="index">The number, or -1 for the next.</param>
    public RoutineReference Select(Component? context, int index)
    {
        if (SelectIndices(index) is not { } found)
            return default;
        MarkUsed(found.SetI, found.DialogueI);
        return Dialogue![found.SetI].Dialogue![found.DialogueI];
    }

    private readonly (int DialogueI, int SetI)? SelectIndices(int index)
    {
        for (var i = 0; i < Dialogue?.Length; i++)
        {
            var next = _instances?[i].Counter ?? 0;
            var wanted = index >= 0 ? index : next;
            if (wanted >= next && Dialogue[i].Dialogue is { } talks && wanted < talks.Length && talks[wanted].IsValid && Dialogue[i].Requirements.CheckAreMet())
                return (wanted, i);
        }
        return null;
    }

    private void MarkUsed(int set, int dialogue) => (_instances ??= new Instance[Dialogue!.Length])[set].Counter = dialogue + 1;
}
