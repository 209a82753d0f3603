using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Tests.Hud;

/// <summary>Rules of single parts of the hud, as tables.</summary>
public sealed class HudPartTests : TestWorld
{
    [Theory]
    [InlineData(0, 0, 0, 0)]
    [InlineData(300, 100, 300, 100)]
    [InlineData(800, 0, 400, 0)]
    [InlineData(0, -900, 0, -200)]
    [InlineData(800, 400, 400, 200)]
    public void A_place_outside_the_area_is_shown_at_its_border_on_the_line_to_the_middle(float x, float y, float expectedX, float expectedY)
    {
        var area = Scene.Add(RectObjects.NewRect("area")).Rect().At(default, default, new(1000, 600), new(0.5f));
        var place = UIBaseExitIcons.ClampToEdge(area, new(x, y), 100);
        Assert.True(Vector2.Distance(new(expectedX, expectedY), place) < 0.01f, $"{place}");
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(0.157f, 1.2529f)]
    [InlineData(1.1f, 1.2529f)]
    [InlineData(2, 1)]
    [InlineData(1000, 1)]
    public void A_row_pops_up_rests_and_settles(float time, float scale) => Assert.Equal(scale, UIActivatableItem.GetScale(time), 0.001f);

    [Fact]
    public void The_lower_panel_that_was_requested_last_stays_until_each_request_is_withdrawn()
    {
        Component soldier = Add<UISoldierPanel>("soldier"), wheel = Add<UISoldierPanel>("wheel");
        wheel.SceneObject.Active = false;
        var panel = Add<UIExplorePanel>();
        panel.Panel_Soldier = soldier;
        panel.RegisterRequirePanel(wheel, true);
        panel.RegisterRequirePanel(wheel, true);
        Assert.Equal((true, true), (wheel.SceneObject.Active, soldier.SceneObject.Active));
        panel.RegisterRequirePanel(wheel, false);
        Assert.Same(wheel, panel.ActivePanel);
        panel.RegisterRequirePanel(wheel, false);
        Assert.Same(soldier, panel.ActivePanel);
    }

    [Fact]
    public void A_prompt_waits_for_its_own_press()
    {
        var prompts = Add<UIButtonPrompts>();
        prompts.RegisterPrompt("a", true);
        prompts.RegisterPrompt("b", true);
        prompts.RegisterPrompt("b", true);
        prompts.ConsumePrompt();
        Assert.Equal((false, false), (prompts.IsConsumed("a"), prompts.IsConsumed("b")));
        prompts.ConsumePrompt();
        Assert.Equal((false, true), (prompts.IsConsumed("a"), prompts.IsConsumed("b")));
        prompts.RegisterPrompt("a", false);
        Assert.False(prompts.SceneObject.Active);
    }
}
