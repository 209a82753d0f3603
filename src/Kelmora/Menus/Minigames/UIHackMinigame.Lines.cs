/*
 * Runs the falling lines on one scale of distance: _position is the point that has reached the
 * lower edge of the lanes, and the lines of a lane lie end to end from its StartPosition. While a
 * game is played, OnFrame calls DeltaPosition, which advances _position, adds lines ahead, and
 * then moves, judges and shows one lane after the other. Score, State and _submitState are shared
 * with the rest of the game, and BeginGame must set them up before the first step.
 */
using Kelmora.Foundation;

namespace Kelmora.Menus;

// The lines, and what happens to them at the lower end of their lane.
public partial class UIHackMinigame
{
    private const float StartAt = -500;
    private const float LookAhead = 2000;
    private const float ShortestRun = 100;
    private const float LongestRun = 500;
    private const float ColouredShare = 0.4f;
    private const float UnitsPerPoint = 30;
    private const float SwapDuration = 0.3f;

    // The positions at which the colours of the lines change lanes, in ascending order.
    private readonly List<float> _flipPoints = [];
    private int _baseState;
    private int _submitState;
    /// <summary>
    /// The Clock at the last swap. With -1, even a Clock of 0 gives a share above 1, which is
    /// clamped, so no slide shows before the first swap.
    /// </summary>
    private double _submitTime = -1;
    /// <summary>
    /// Starts at StartAt while the first line begins at 0, so 500 units pass before anything is
    /// judged.
    /// </summary>
    private float _position;

    /// <summary>Shows at the end of each lane which colour it accepts.</summary>
    public void UpdateSubmitStates()
    {
        for (var i = 0; i < Lanes.Length; i++)
        {
            // With two colours, one swap gives lane 0 colour 1 and lane 1 colour (1 + 1) % 2 = 0.
            var (lane, color) = (Lanes[i], GetState(i + _submitState));
            if (lane.SubmitText is not null)
                lane.SubmitText.Color = color;
            if (lane.SubmitParticles is not null)
                lane.SubmitParticles.StartColor = color;
            if (lane.SubmitEdge is not null)
                lane.SubmitEdge.Color = color with { A = lane.SubmitEdge.Color.A };
        }
    }

    private void DeltaPosition(float delta)
    {
        var old = _position;
        _position += delta;
        ClearTo(_position);
        // Lines must exist before the loop moves them.
        RequireTo(_position + LookAhead);
        var isAnyConsuming = false;
        for (var i = 0; i < Lanes.Length; i++)
        {
            var current = MoveLines(Lanes[i]);
            isAnyConsuming |= Judge(Lanes[i], GetLaneStateId(i), current, old);
            ShowSubmission(Lanes[i], i);
        }
        if (State != GameStates.Playing || !isAnyConsuming)
            _acceptSound.Stop();
        else if (_acceptSound.IsComplete)
            _acceptSound = SoundAcceptLoop.Begin().SetLooping(true).Play();
    }

    /// <summary>Places the lines of a lane. Returns the colour of the line at its end; -1 when there is none.</summary>
    private int MoveLines(Lane lane)
    {
        var current = -1;
        var passed = 0;
        var start = lane.StartPosition;
        for (var i = 0; i < lane.TextItems.Count; i++)
        {
            var item = lane.TextItems[i];
            var end = start + item.Height;
            // Lines touch, so the passed ones are at the front of the list, and StartPosition
            // moves up by their heights. With heights of 40 and 40 from 0, a position of 50 drops
            // the first, sets StartPosition to 40 and makes the second current.
            if (start < _position && end < _position)
            {
                lane.StartPosition = end;
                item.Text.SceneObject.Destroy();
                passed++;
            }
            else
            {
                if (start < _position)
                    current = item.StateId;
                var text = item.Text.RectTransform;
                // Puts the text's lower edge start - _position above that of the lane; subtracting
                // YMin allows for the text's pivot.
                text.LocalPosition = text.LocalPosition with { Y = start - _position - text.Rect.YMin + lane.RT!.Rect.YMin };
            }
            start = end;
        }
        lane.TextItems.RemoveRange(0, passed);
        return current;
    }

    /// <summary>
    /// Checks the line at the end of a lane. True while the lane accepts it. A line that is being accepted stays accepted when
    /// the player swaps the colours.
    /// </summary>
    private bool Judge(Lane lane, int accepted, int current, float old)
    {
        // Lines without a colour also have -1, so they pass without points or penalty.
        if (State != GameStates.Playing || current < 0)
        {
            EndConsuming(lane);
            return false;
        }
        // Compares with the colour stored at acceptance, not with what the lane accepts now. A
        // line of the same colour that follows directly continues the acceptance.
        var isTaken = lane.IsConsuming.IsSet && lane.IsConsuming.Value == current;
        if (current != accepted && !isTaken)
        {
            // This changes State, so lanes judged later in the same frame end their acceptance
            // too.
            BeginGameOver();
            EndConsuming(lane);
            return false;
        }
        if (!isTaken)
        {
            lane.IsConsuming.Set(current);
            SoundAcceptBegin.PlayOrNull();
        }
        // Counts the multiples of 30 crossed in this step, so fractions aren't lost between
        // frames: from 50 to 95 gives 3 - 1 = 2 points. Each accepting lane adds its own.
        Score += (int)(MathF.Floor(_position / UnitsPerPoint) - MathF.Floor(old / UnitsPerPoint));
        return true;
    }

    private static void EndConsuming(Lane lane)
    {
        if (lane.IsConsuming.IsSet)
            lane.IsConsuming.Clear();
    }

    private void ShowSubmission(Lane lane, int index)
    {
        var isConsuming = lane.IsConsuming.IsSet;
        var share = Scalar.Clamp01(Easing.StatefulPowerOut(lane.IsConsuming.TimeSinceEvent, Engine.Clock.FrameTime, isConsuming ? 0.03f : 0.3f));
        if (lane.SubmitParticles is { } particles && particles.IsPlaying != isConsuming)
        {
            if (isConsuming)
                particles.Play();
            else
                particles.Stop();
        }
        if (lane.SubmitEdge is not null)
            lane.SubmitEdge.Enabled = isConsuming;
        var color = GetState(index + _submitState);
        if (lane.SubmitText is { } text)
        {
            var scale = text.Transform.LocalScale.X;
            text.Transform.LocalScale = new(scale + ((isConsuming ? 1.3f : 1) - scale) * share);
            var since = Scalar.Clamp01((float)(Clock - _submitTime) / SwapDuration);
            // After a swap, the pivot starts at 0.4 for lane 0 and 0.6 for lane 1, and returns to
            // 0.5 within SwapDuration.
            text.RectTransform.Pivot = text.RectTransform.Pivot with { X = Easing.PowerOut((index - 0.5f) * 0.2f + 0.5f, 0.5f, 3, since) };
            text.Color = Color.Lerp(text.Color, isConsuming ? Color.Lerp(color, Color.White, 0.5f) : color, share);
        }
        if (lane.SubmitBG is not null)
            lane.SubmitBG.Color = Color.Lerp(lane.SubmitBG.Color, isConsuming ? GetState(lane.IsConsuming.Value).WithAlpha(0.5f) : Color.Clear, share);
    }

    private void ClearTo(float distance)
    {
        while (_flipPoints.Count > 1 && _flipPoints[1] >= distance)
        {
            _flipPoints.RemoveAt(0);
            _baseState = (_baseState + 1) % States.Length;
        }
    }

    private void RequireTo(float distance)
    {
        // Changes are extended before the lines, because RequireLineTo looks up the changes around
        // each new line.
        var last = _flipPoints.Count > 0 ? _flipPoints[^1] : 0;
        while (last < distance)
            _flipPoints.Add(last += Chance.Range(ShortestRun, LongestRun));
        for (var i = 0; i < Lanes.Length; i++)
            RequireLineTo(Lanes[i], i, distance);
    }

    private void RequireLineTo(Lane lane, int index, float distance)
    {
        if (lane.TextPrefabs.Length == 0)
            return;
        // The sum of the heights leads to the end of the last line, where the next one begins.
        var start = lane.StartPosition;
        foreach (var item in lane.TextItems)
            start += item.Height;
        while (start < distance)
        {
            var text = Template.Instantiate(lane.TextPrefabs.SelectRandom(), lane.RT!.SceneObject, active: true);
            // The minimum of 1 makes the loop end even if a text has no height.
            var height = MathF.Max(text.RectTransform.Rect.Height, 1);
            var flips = 0;
            while (flips < _flipPoints.Count && _flipPoints[flips] < start)
                flips++;
            var previous = flips > 0 ? _flipPoints[flips - 1] : 0;
            // With changes at 200 and 450, a line from 220 to 260 may get a colour, but one from
            // 430 to 470 may not.
            var next = flips < _flipPoints.Count ? _flipPoints[flips] : 0;
            // A line that lies across a change of colours gets none.
            var isColoured = next >= start + height && start >= previous && Chance.Float() < ColouredShare;
            // Adding the lane's index gives neighbouring lanes different colours at the same
            // height if there are at least two.
            var id = isColoured ? (index + _baseState + flips) % States.Length : -1;
            text.Color = GetState(id);
            lane.TextItems.Add(new(text, height, id));
            start += height;
        }
    }
}
