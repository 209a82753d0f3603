using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Store;
using Kelmora.Tests.Game;
using Kelmora.Tests.Input;

namespace Kelmora.Tests.Hud;

/// <summary>The income of an absence, which the counters show late but never lose.</summary>
public sealed class IdleIncomeTests : IDisposable
{
    private const double Income = 1800;

    private readonly AuthoredGame _game = new();
    private readonly DLG_IdleIncome _dialog;
    private readonly ResourceItemBase _purse;

    public IdleIncomeTests()
    {
        _game.Start();
        _game.AwaitView();
        AuthoredGame.LightFirstBase();
        _game.Run(30, framesPerSecond: 15);
        _dialog = AuthoredGame.Play.IdleIncomeDlg!.ResolveObject()!;
        _purse = AuthoredGame.Play.GetResource(AuthoredGame.Play.StandardResource)!;
        Sleep();
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void However_the_box_closes_the_counter_comes_to_the_true_amount()
    {
        Assert.Equal(AuthoredGame.Coins - Income, _purse.GetDisplayAmount(), 5d);
        // The world stands still behind the box.
        var now = Clock.Now;
        _game.Run(5);
        Assert.Equal(now, Clock.Now);
        _dialog.Hide();
        _game.Run(1.5);
        Expect.More(Clock.Now, now + 1);
        Assert.Equal(AuthoredGame.Coins, _purse.GetDisplayAmount(), 2d);
    }

    [Fact]
    public void A_player_who_closes_the_box_without_a_button_sees_first_that_the_income_can_be_doubled()
    {
        _game.RunUntil(() => _dialog.BtnDouble!.Interactable);
        Assert.True(_dialog.SendBack());
        _game.Run(1);
        Assert.True(_dialog.IsActive);
        _dialog.SendBack();
        _game.Run(1);
        Assert.False(_dialog.IsActive);
    }

    [Fact]
    public void An_advert_doubles_the_income_of_one_absence_once()
    {
        _dialog.Claim();
        _game.Run(3);
        Sleep();
        _game.RunUntil(() => AuthoredGame.Game.AdvertManager!.GetIsAdvertReady());
        var before = AuthoredGame.Coins;
        _dialog.Double();
        _dialog.Double();
        _dialog.Claim();
        _game.RunUntil(() => AuthoredGame.Coins >= before + Income, atMost: 60);
        _dialog.Double();
        _game.Run(20, framesPerSecond: 15);
        Assert.Equal(before + Income, AuthoredGame.Coins, 65d);
        _game.Run(3);
        Assert.Equal(AuthoredGame.Coins, _purse.GetDisplayAmount(), 2d);
        // The coins outlast a power cut, as the spent advert does.
        _game.Start();
        Assert.Equal(before + Income, AuthoredGame.Coins, 65d);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_window_that_closes_loses_no_income_and_pays_none_twice(bool isWatched)
    {
        _game.RunUntil(() => AuthoredGame.Game.AdvertManager!.GetIsAdvertReady());
        var before = AuthoredGame.Coins;
        // The runner would wait for the end of a task that the closed game never ends.
        MainThread.Enter();
        _dialog.Double();
        if (isWatched)
            // The coins' icons have just set out.
            _game.RunUntil(() => AuthoredGame.Coins >= before + Income, atMost: 60);
        else
            _game.Run(0.5);
        _game.Close(TimeSpan.Zero);
        _game.Start();
        _game.Run(3);
        Assert.Equal(before + (isWatched ? Income : 0), AuthoredGame.Coins, 65d);
        Assert.Equal(AuthoredGame.Coins, AuthoredGame.Play.GetResource(AuthoredGame.Play.StandardResource)!.GetDisplayAmount(), 2d);
    }

    /// <summary>A listener of the first box may open the next one when the first closes.</summary>
    [Fact]
    public void The_box_of_the_income_does_not_wait_for_ever_when_another_box_comes_before_it()
    {
        _dialog.Hide();
        _game.Run(3);
        var (message, other) = (Scenes.FindObject("DLG_Message")!.Get<DLG_Message>()!, Scenes.FindObject("DLG_StoreItem")!.Get<DLG_StoreItem>()!);
        UIPlay.Instance!.ShowMessage("First", "Something.");
        _game.Run(1);
        message.OnActivate += isActive =>
        {
            if (!isActive)
                other.Show();
        };
        Sleep();
        Assert.Equal((true, false), (other.IsActive, _dialog.IsActive));
        _game.Run(3);
        Assert.False(_dialog.IsHolding);
        Assert.Equal(AuthoredGame.Coins, _purse.GetDisplayAmount(), 2d);
    }

    [Fact]
    public void A_hint_does_not_cover_the_box_that_opens_under_a_resting_mouse()
    {
        using var hands = new Hands(_game);
        _game.Run(1);
        var row = Hands.PlaceOf(_dialog.SceneObject.GetBelow<UIHint>()!);
        var tip = UIPlay.Instance!.ToolTipUI!.ResolveObject()!;
        _dialog.Hide();
        hands.MoveMouse(row);
        _game.Run(3);
        Sleep();
        _game.Run(1);
        Assert.Equal((true, null), (_dialog.IsActive, tip.Item));
        hands.MoveMouse(row + Vector2.UnitX);
        _game.Run(1);
        Assert.IsType<UIHint>(tip.Item);
    }

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0.5f, 74)]
    [InlineData(1, 100.5)]
    public void The_shown_amount_rises_fast_at_first(float time, double shown) => Assert.Equal(shown, DLG_IdleIncome.EaseValue(100.5, time), 0.5);

    private void Sleep()
    {
        _game.Time.Advance(TimeSpan.FromHours(8).TotalSeconds);
        _game.Step(3);
    }
}
