using System.Threading.Tasks;
using Kelmora.Engine.Devices;
using Kelmora.Store;

namespace Kelmora;

public sealed partial class Play
{
    /// <summary>A longer step is one in which nobody watched.</summary>
    private static readonly TimeSpan LongestWatchedStep = TimeSpan.FromSeconds(120);

    private const double DeveloperGift = 1_000_000_000;

    private bool _isResting;

    /// <summary>
    /// Lets the world live up to now. The game clock always arrives there: what fails on the way is logged and
    /// not paid again.
    /// </summary>
    public void StepTo(DateTime now)
    {
        if (CurrentTime == default)
            CurrentTime = now;
        if (now <= CurrentTime)
        {
            CurrentTime = now;
            return;
        }

        var passed = now - CurrentTime;
        // Nothing lives behind the menu. Afterwards a short rest is left out, and a long one counts as an absence.
        var wasResting = _isResting;
        _isResting = Clock.TimeScale <= 0;
        if (_isResting)
            return;
        if (wasResting && passed <= LongestWatchedStep)
        {
            CurrentTime = now;
            return;
        }
        // Whoever was away slept in real time.
        if (Clock.TimeScale != 1 && passed <= LongestWatchedStep)
            passed = new TimeSpan((long)(Clock.TimeScale * passed.Ticks));
        var isBackground = !IsLoaded || passed > LongestWatchedStep;
        var from = CurrentTime - Epoch;
        var time = new WorldTime
        {
            Tick = (uint)Clock.FrameCount + 1,
            IsBackground = isBackground,
            Time0 = from,
            Time1 = from + passed,
        };

        if (isBackground)
        {
            IdleIncome ??= new IdleIncomeSet(this);
            IdleIncome.Clear();
            if (Game.IsDebugMode)
                Log.Message($"[GAME] Simulating {passed} of idle time");
        }
        try
        {
            using var background = new BGScope(isBackground ? this : null);
            World?.Step(time);
        }
        finally
        {
            CurrentTime = now;
        }

        if (Game.IsDebugMode && !InputState.Device.IsTextInputActive && InputState.WentDown(Key.B))
            GiveDeveloperIncome();
        if (isBackground && passed > LongestWatchedStep && IdleIncome!.GetHasIncome())
            ShowIdleIncome().Forget();
    }

    public async ValueTask ShowIdleIncome()
    {
        if (IdleIncomeDlg is null || IdleIncome is null || await IdleIncomeDlg is not { } dialog)
            return;
        dialog.Hold(IdleIncome);
        // It belongs to the land, not to what hides that while it loads. Another absence may have begun the sums anew.
        while (SplashScreen.Instance.IsAlive())
            await NextFrame.Awaited;
        if (!dialog.IsAlive())
            return;
        if (IdleIncome.GetHasIncome())
            dialog.Begin(IdleIncome);
        else
            dialog.EndHold();
    }

    private void GiveDeveloperIncome()
    {
        if (IdleIncome is null || World?.BaseSegmentSystem?.ActiveSegments is not [var first, ..])
            return;
        IdleIncome.Deliver(first, new(StandardResource, DeveloperGift));
        ShowIdleIncome().Forget();
    }
}
