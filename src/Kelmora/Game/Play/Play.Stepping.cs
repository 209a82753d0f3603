using System.Threading.Tasks;
using Kelmora.Engine.Devices;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora;

public sealed partial class Play
{
    /// <summary>A longer step counts as an absence of the player.</summary>
    private static readonly TimeSpan LongestWatchedStep = TimeSpan.FromSeconds(120);

    private const double DeveloperGift = 1_000_000_000;

    private bool _isResting;

    /// <summary>
    /// Simulates the world up to this time. The game clock always gets there, even after an error, so that no time is
    /// simulated and paid for twice.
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
        // The world stands still while a menu stops the time. Afterwards a short pause is skipped, and a long
        // one counts as an absence.
        var wasResting = _isResting;
        _isResting = Clock.TimeScale <= 0;
        if (_isResting)
            return;
        if (wasResting && passed <= LongestWatchedStep)
        {
            CurrentTime = now;
            return;
        }
        // Slow motion only applies to steps that the player watched. An absence passes in real time.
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
        if (passed.TotalSeconds > ESoldier.RespawnDuration)
            foreach (var soldier in Squad?.Soldiers ?? [])
                if (soldier.IsDead)
                    soldier.ForceRespawn();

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
        // The dialogue waits until the splash screen is gone. By then, another absence may have started the sums anew.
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
