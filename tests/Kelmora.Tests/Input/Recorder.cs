/*
 * Notes the calls an interaction gets, in their order, so that a test can compare the whole list.
 * Refuses makes OnBegin turn the gesture down, though the call is still noted.
 */
using Kelmora.Input;

namespace Kelmora.Tests.Input;

/// <summary>An interaction that notes its calls.</summary>
public sealed class Recorder : IInteraction
{
    public List<string> Calls { get; } = [];
    public bool Refuses { get; init; }
    public Action? Ending { get; set; }

    public bool OnBegin(Performance performance)
    {
        Calls.Add("begin");
        return !Refuses;
    }

    public void OnUpdate(Performance performance) => Calls.Add("update");
    public void OnCancel(Performance performance) => Calls.Add("cancel");

    public void OnEnd(Performance performance)
    {
        Calls.Add("end");
        // Runs after the note, so whatever a nested call adds comes behind this end.
        Ending?.Invoke();
    }
}
