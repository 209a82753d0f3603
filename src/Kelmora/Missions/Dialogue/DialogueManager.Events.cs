using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

// What happens to bases. Each may have its own people with their own lines.
public sealed partial class DialogueManager
{
    /// <summary>Seconds after which something is no news any more.</summary>
    private const float NewsDuration = 120;
    private const float FleetingDuration = 4;

    public DialogueChannel BaseActivated;
    public DialogueChannel BaseDeactivated;
    public DialogueChannel BaseReactivated;

    /// <summary>Nothing asks for it yet: what a new level has to say is said by the wave that brought it.</summary>
    public DialogueChannel BaseLevelUp;

    public DialogueChannel BaseWaveBegin;
    public DialogueChannel BaseWaveEndSuccess;
    public DialogueChannel BaseWaveEndFailure;

    private DialogueChannel _nothing;
    private TimedEvent<RoutineReference> _news;

    private bool _isNewsFleeting;
    private bool _isFleetingTold;

    public void NotifyBaseActivated(BaseSegment segment) =>
        Choose(segment, ref segment.Dialogue is { } own ? ref own.BaseActivated : ref _nothing, ref BaseActivated);

    public void NotifyBaseDeactivated(BaseSegment segment) =>
        Choose(segment, ref segment.Dialogue is { } own ? ref own.BaseDeactivated : ref _nothing, ref BaseDeactivated, isFleeting: true);

    public void NotifyBaseReactivated(BaseSegment segment) => Choose(segment, ref _nothing, ref BaseReactivated, isFleeting: true);

    public void NotifyBaseWaveBegin(BaseSegment segment, int level)
    {
        // Who fights again needs no advice on what was missing last time.
        _news.Clear();
        PutOffTurrets();
        Choose(segment, ref segment.Dialogue is { } own ? ref own.BaseBeginWave : ref _nothing, ref BaseWaveBegin, level);
    }

    public void NotifyBaseWaveEnd(BaseSegment segment, int level, BattleSystem.Results result)
    {
        // Nor is it news who comes, once they are gone.
        _news.Clear();
        if (result == BattleSystem.Results.Success)
            Choose(segment, ref segment.Dialogue is { } own ? ref own.BaseEndWaveSuccess : ref _nothing, ref BaseWaveEndSuccess, level);
        else
            Choose(segment, ref segment.Dialogue is { } own ? ref own.BaseEndWaveFailure : ref _nothing, ref BaseWaveEndFailure, level);
    }

    /// <summary>Says it as soon as nobody else speaks and nothing more important is shown, unless something newer happens first.</summary>
    /// <param name="isFleeting">What lay on the way, or a lamp elsewhere: said within moments or never, not behind a panel, nor in place of real news.</param>
    public void BeginDialogueSequence(RoutineReference dialogue, Component context, bool isFleeting = false)
    {
        if (!dialogue.IsValid || !context.IsAlive() || isFleeting && _news.IsSet && !_isNewsFleeting)
            return;
        _news.Set(dialogue);
        _isNewsFleeting = isFleeting;
    }

    private void Choose(BaseSegment segment, ref DialogueChannel own, ref DialogueChannel common, int index = -1, bool isFleeting = false)
    {
        // In a wave only that is news, and no lamp elsewhere.
        if (World is not { Play.IsLoaded: true } || isFleeting && World.IsInWave)
            return;
        var dialogue = own.Select(null, index);
        BeginDialogueSequence(dialogue.IsValid ? dialogue : common.Select(null, index), segment, isFleeting);
    }

    private void UpdateEvents()
    {
        if (_isFleetingTold && IsBehindPanel)
            BeginExecution(default);
        if (!_news.IsSet || _execution is not null)
            return;
        if (_news.TimeSinceEvent > (_isNewsFleeting ? FleetingDuration : NewsDuration))
        {
            _news.Clear();
        }
        else if (IsFree && !(_isNewsFleeting && IsBehindPanel))
        {
            BeginExecution(_news.Value);
            _isFleetingTold = _isNewsFleeting;
            _news.Clear();
        }
    }
}
