using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

// Talks about what happens to bases. A base may have its own characters, with their own lines.
public sealed partial class DialogueManager
{
    /// <summary>Seconds after which news is dropped.</summary>
    private const float NewsDuration = 120;
    private const float FleetingDuration = 4;

    public DialogueChannel BaseActivated;
    public DialogueChannel BaseDeactivated;
    public DialogueChannel BaseReactivated;

    /// <summary>Not used yet: the wave that brings a new level has its own talk.</summary>
    public DialogueChannel BaseLevelUp;

    public DialogueChannel BaseWaveBegin;
    public DialogueChannel BaseWaveEndSuccess;
    public DialogueChannel BaseWaveEndFailure;

    private DialogueChannel _nothing;
    private TimedEvent<RoutineReference> _news;

    // What the news is about, and what the last small matter that was told was about.
    private Component? _subject;
    private Component? _lastTold;

    private bool _isNewsFleeting;
    private bool _isFleetingTold;

    public void NotifyBaseActivated(BaseSegment segment) =>
        Choose(segment, ref segment.Dialogue is { } own ? ref own.BaseActivated : ref _nothing, ref BaseActivated);

    public void NotifyBaseDeactivated(BaseSegment segment) =>
        Choose(segment, ref segment.Dialogue is { } own ? ref own.BaseDeactivated : ref _nothing, ref BaseDeactivated, isFleeting: true);

    /// <summary>
    /// Talks about a lamp that burns again. That is an answer, so it is only said when the last small matter that was told is that
    /// this lamp went out.
    /// </summary>
    public void NotifyBaseReactivated(BaseSegment segment)
    {
        if (!ReferenceEquals(_lastTold, segment))
            return;
        Choose(segment, ref _nothing, ref BaseReactivated, isFleeting: true);
        _subject = _lastTold = null;
    }

    public void NotifyBaseWaveBegin(BaseSegment segment, int level)
    {
        // A player who fights again needs no advice on the last battle.
        _news.Clear();
        PutOffTurrets();
        Choose(segment, ref segment.Dialogue is { } own ? ref own.BaseBeginWave : ref _nothing, ref BaseWaveBegin, level);
    }

    public void NotifyBaseWaveEnd(BaseSegment segment, int level, BattleSystem.Results result)
    {
        // News about the attackers is out of date once they are gone.
        _news.Clear();
        if (result == BattleSystem.Results.Success)
            Choose(segment, ref segment.Dialogue is { } own ? ref own.BaseEndWaveSuccess : ref _nothing, ref BaseWaveEndSuccess, level);
        else
            Choose(segment, ref segment.Dialogue is { } own ? ref own.BaseEndWaveFailure : ref _nothing, ref BaseWaveEndFailure, level);
    }

    /// <summary>
    /// Begins a talk as soon as no other character speaks and nothing more important is shown, unless a newer talk replaces it.
    /// </summary>
    /// <param name="isFleeting">True for a small matter: it is told within seconds or never, not behind a panel, and not in place of real
    /// news.</param>
    public void BeginDialogueSequence(RoutineReference dialogue, Component context, bool isFleeting = false)
    {
        if (!dialogue.IsValid || !context.IsAlive() || isFleeting && _news.IsSet && !_isNewsFleeting)
            return;
        _news.Set(dialogue);
        _subject = context;
        _isNewsFleeting = isFleeting;
    }

    private void Choose(BaseSegment segment, ref DialogueChannel own, ref DialogueChannel common, int index = -1, bool isFleeting = false)
    {
        // During a wave, small matters such as a lamp elsewhere are left out.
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
            if (_isNewsFleeting)
                _lastTold = _subject;
            _news.Clear();
        }
    }
}
