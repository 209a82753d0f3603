using Kelmora.Content.Look;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Engine.Sound;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Tests.Input;

namespace Kelmora.Tests.Gui;

public sealed class ClickSoundTests : TestWorld
{
    private readonly Hands _hands;

    public ClickSoundTests()
    {
        _hands = new(this);
        _hands.Resize(1920, 1080);
    }

    public override void Dispose()
    {
        _hands.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_button_clicks_unless_its_action_has_a_sound_of_its_own()
    {
        var (click, paid) = (Sound(), Sound());
        var audio = (AudioManager)Scene.Add("Audio").Add(new AudioManager { Sound_ButtonClick = click });
        var page = RectObjects.NewRect("Canvas");
        page.Add<Canvas>();
        page.Add<PointerSystem>();
        page.Add<ClickSounds>();
        var button = page.AddRect<Image>("Button").Fill().SceneObject.Add<Button>();
        Scene.Add(page);
        Run(0.3);

        Assert.Equal(1, HeardAtAClick());
        button.Clicked += () => paid.Play();
        Assert.Equal(1, HeardAtAClick());
        Expect.More(click.TimeSincePlay, paid.TimeSincePlay);
        button.Interactable = false;
        Assert.Equal(0, HeardAtAClick());

        // The back key makes the same sound.
        var silent = audio.CountPlays(click);
        _hands.Press(Key.Escape);
        Step(2);
        Assert.Equal(silent + 1, audio.CountPlays(click));

        int HeardAtAClick()
        {
            var before = audio.CountPlays(click);
            _hands.MoveMouse(new(900, 500));
            Run(0.5);
            _hands.Press(MouseButton.Left);
            Step(2);
            _hands.Release(MouseButton.Left);
            Step(2);
            return audio.CountPlays(click) - before;
        }

        static AudioClipBundle Sound() => new() { Clips = [new AudioClip("click", new float[480])], MinimumPlayInterval = -1 };
    }
}
