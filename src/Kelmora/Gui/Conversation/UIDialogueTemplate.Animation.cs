using Kelmora.Foundation;

namespace Kelmora.Gui;

partial class UIDialogueTemplate
{
    // The box makes room for the answers this many seconds before they appear.
    private const float LayoutLead = 0.5f;

    /// <param name="time">Seconds since the line began.</param>
    /// <param name="activation">Where the box is: -1 before it enters, 0 while it is in place, 1 when it has
    /// left.</param>
    public virtual void UpdateText(float time, float activation)
    {
        if (Instance is not { } line)
            return;
        // A box that leaves, and a remark that enters, move over the bar at the bottom, which has to stay usable.
        Group?.BlocksHits = line.IsActive && !(line.Parameters.IsRemark && activation < 0);
        if ((_hasPlayedSoundsMask & TalkSound) == 0 && time > Sound_TalkDelay)
        {
            _hasPlayedSoundsMask |= TalkSound;
            Sound_Talk.PlayOrNull();
        }
        var left = time;
        var isComplete = Animate(_titleCache, Anim_Title, ref left);
        isComplete &= Animate(_textCache, Anim_Text, ref left);
        if (isComplete && line.State.Value is (UIDialogue.Instance.States.Showing or UIDialogue.Instance.States.FFShowing))
            line.State.Set(UIDialogue.Instance.States.Shown);
        if (_options.Count > 0)
            UpdateOptions(line, left - Anim_Buttons.Delay, activation);
        UpdateTypingSound();
    }

    /// <summary>
    /// Shows as much of a text as is typed at a time, in seconds since the text began. When the next text has to wait
    /// for this one, the time becomes that of the next text. Returns true once the next text may begin.
    /// </summary>
    private bool Animate(TextAnimCache? cache, in AnimationOptions animation, ref float time)
    {
        if (cache is null)
            return true;
        cache.Animate(time);
        if (cache.HasNewCharacter)
            _newChar.Set();
        if (cache.HasNewWord)
            _newWord.Set();
        if (animation.WaitForComplete)
            time -= cache.LastStart;
        return time >= 0;
    }

    private void UpdateOptions(UIDialogue.Instance line, float time, float activation)
    {
        var hasEnded = !line.IsActive;
        if (Layouts is not null && hasEnded)
            Layouts.Apply("Standard", Easing.StatefulPowerIn((float)(UIDialogue.CurrentTime - line.EndTime), UIDialogue.DeltaTime, 0.2f));
        else if (Layouts is not null && time > -LayoutLead)
            Layouts.Apply("Options", OptionsLayoutCurve.Evaluate(time + LayoutLead));
        if (Anim_Buttons.Type == AnimationOptions.Types.None)
            return;
        for (var i = 0; i < _options.Count; i++)
        {
            var scale = Easing.PowerOut(0, 1, 3, Scalar.Clamp01((time - i / Anim_Buttons.Rate) / 0.3f));
            if (hasEnded)
                scale *= Easing.PowerIn(1, 0, 3, Scalar.Clamp01(activation / 0.7f));
            _options[i].Transform.LocalScale = new(scale);
        }
    }

    /// <summary>Plays a murmur while words appear. Its pitch depends on the place of the newest letter.</summary>
    private void UpdateTypingSound()
    {
        var hasWord = _titleCache?.HasNewWord == true || _textCache?.HasNewWord == true;
        if (hasWord)
        {
            if (_animateSound.IsComplete)
            {
                _animateSound.Stop();
                _animateSound = Sound_Animate.Begin().RequireInstance().SetLooping(true).Play();
            }
        }
        else if (_animateSound.IsValid)
        {
            _animateSound.Looping = false;
        }
        var cache = _textCache is { HasNewCharacter: true } ? _textCache : _titleCache;
        if (cache is { HasNewCharacter: true } && _animateSound.IsValid && Sound_Animate is { } bundle)
            _animateSound.Pitch = bundle.Pitch.Base + bundle.Pitch.Range * PitchOf(cache.NewestCharacter) / 128f;
    }

    private static sbyte PitchOf(int index)
    {
        var hash = unchecked((uint)index * 73244475);
        hash ^= hash >> 16;
        return unchecked((sbyte)(hash * 59));
    }

    public virtual void SetActivation(float activation)
    {
        var entering = activation < 0;
        switch (DlgAnimation)
        {
            case DlgAnimations.ScaleIn:
                Box.LocalScale = new Vector3(1 / (!entering ? Easing.PowerIn(1, 10, 10, activation)
                    : activation < -0.7f ? Easing.PowerOut(5, 1.1f, 1.5f, Scalar.Clamp01((activation + 1) / 0.3f))
                    : Easing.PowerOut(1.1f, 1, 2, Scalar.Clamp01((activation + 0.7f) / 0.7f))));
                return;
            case DlgAnimations.ScaleBubbleIn:
                Box.LocalScale = new Vector3(activation <= 0
                    ? Easing.BubbleEase2(0.1f, 1, 0.3f, 3, activation + 1)
                    : Easing.PowerOut(0.1f, 1, 5, 1 - activation));
                return;
        }
        var away = entering ? Easing.PowerOut(1, 0, 5, activation + 1) : Easing.PowerIn(0, 1, 2, activation);
        Box.Pivot = _originalPivot + DlgAnimation switch
        {
            DlgAnimations.SlideBottom => new Vector2(0, away),
            DlgAnimations.SlideTop => new(0, -away),
            DlgAnimations.SlideLeft => new(away, 0),
            _ => new(-away, 0),
        };
    }
}
