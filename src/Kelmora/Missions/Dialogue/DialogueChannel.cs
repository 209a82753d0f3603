using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

/// <summary>What there is to say about one kind of event: sets of talks, the most important first.</summary>
public struct DialogueChannel(params DialogueSet[] dialogue)
{
    public DialogueSet[]? Dialogue = dialogue;

    private Instance[]? _instances;

    private struct Instance
    {
        /// <summary>The talk behind the last one that was had: nobody says the same again.</summary>
        public int Counter;
    }

    /// <summary>The next talk of the first set that has one, or the one for a number; none when there is nothing to say.</summary>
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
