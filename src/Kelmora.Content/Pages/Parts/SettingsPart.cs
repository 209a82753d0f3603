/*
 * Builds the settings page of the main menu and hands its controls to a UISettings, which does the
 * work behind them. Build lays out two volume sliders, two toggles, the picture quality and a row
 * of buttons, with the deletion of progress at the bottom. The local functions AddVolume and
 * BuildQuality also return the texts that show current values, and these go to the settings
 * together as DynamicText.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The settings in the main menu. Actions that can't be undone come last, below a line.</summary>
internal static class SettingsPart
{
    private const float Padding = MenuPages.Padding;

    public static UISettings Build(SceneObject menu)
    {
        var settings = menu.AddMenuPage<UISettings>("UISettings", "Settings", out var panel);
        settings.ConfirmDialogue = ConfirmPage.Page.Reference;
        settings.SldMusic = AddVolume("Music", Icons.Music, "{{Music}}", 100, out var music);
        settings.SldSFX = AddVolume("Sound", Icons.Speaker, "{{SFX}}", 188, out var sound);
        settings.CamDrag = panel.AddToggle("Drag moves the land").At(Corner.TL, Padding, 292, 458, Style.TouchHeight);
        settings.CamShake = panel.AddToggle("Camera shake").At(Corner.TR, Padding, 292, 458, Style.TouchHeight);
        settings.DynamicText = new(music, sound, BuildQuality(panel, settings));

        // LetHear runs once here and returns the handler, so the time it remembers lasts from one
        // change of the slider to the next.
        settings.SldSFX.Changed += LetHear();
        AddWay("<icon=Cloud> Second copies", 0, settings.DeleteCloudSaves);
        AddWay("<icon=Advert> Ad consent", 1, settings.ForgetMeVideoAds);
        AddWay("<icon=Advert> Ads", 2, settings.ForgetMeAds);

        panel.AddLine().AlongTop(2, Padding, Padding, 640);
        panel.AddNote("Begins again from the first night.").At(Corner.BL, Padding, 68, 440, 32);
        panel.AddButton("<icon=Bin> Delete progress", Style.RedFace).At(Corner.BR, Padding, 40, 458, Style.TouchHeight).Clicked += settings.ResetGame;
        return settings;

        // The icon's middle lies at top + 26 + 18, so 144 for the music. The rows are 188 - 100 =
        // 88 apart.
        Slider AddVolume(string label, Sprite icon, string value, float top, out Text number)
        {
            panel.AddIcon(icon, Style.Quiet).At(Corner.TL, Padding, top + 26, 36, 36);
            panel.AddText(label).At(Corner.TL, 96, top, 240, Style.TouchHeight);
            number = panel.AddText(value, color: Style.Quiet, anchor: new(1, 0.5f)).At(Corner.TR, Padding, top, 90, Style.TouchHeight);
            return panel.AddSlider(label).At(Corner.TL, 360, top, 500, Style.TouchHeight);
        }

        Button AddWay(string label, int index, Action open)
        {
            var button = panel.AddButton(label).At(Corner.TL, Padding + index * 312, 528, 304, Style.TouchHeight);
            button.Clicked += open;
            return button;
        }
    }

    /// <summary>Plays a sound at the new volume, because nothing else is heard while the menu is open.</summary>
    private static Action<float> LetHear()
    {
        const float pause = 0.15f;
        var heard = 0f;
        // Dragging the slider changes it many times a second, so changes within the pause stay
        // silent. With changes at 10.00, 10.10 and 10.16, the first and the last are heard. A
        // silent change doesn't move the remembered time, or a steady drag would make no further
        // sound until it rested.
        return _ =>
        {
            if (Clock.UnscaledTime - heard < pause)
                return;
            heard = Clock.UnscaledTime;
            Style.Leaf();
        };
    }

    private static Text BuildQuality(SceneObject panel, UISettings settings)
    {
        var row = panel.AddCard("Picture").At(Corner.TL, Padding, 392, 928, 112).SceneObject;
        row.AddText("Picture").Fill(left: Style.Margin);
        settings.BtnQualityPrev = AddStep(Icons.Left, 300, -1);
        settings.BtnQualityNext = AddStep(Icons.Right, 580, 1);
        var name = row.AddName("{{Quality}}", side: Corner.C).At(Corner.TL, 396, 12, 176, Style.TouchHeight);

        settings.BtnQualityAuto = row.AddButton("Automatic", null, out var label).At(Corner.TR, 12, 12, 220, Style.TouchHeight);
        // A press passes true whatever the tick shows, so pressing again doesn't turn the
        // automatic choice off.
        settings.BtnQualityAuto.Clicked += () => settings.SetQualityAuto(true);
        // With the smallest size equal to the size, the label has no room to shrink.
        label.Size = Style.Small;
        label.SmallestSize = Style.Small;
        var tick = settings.BtnQualityAuto.SceneObject.AddRect("Chosen").At(Corner.L, 16, 0, 28, 28);
        settings.TglAuto = tick.Add(new Toggle { Mark = tick.AddIcon(Icons.Tick, Style.Lamp).Fill().SceneObject });
        return name;

        Button AddStep(Sprite icon, float left, int delta)
        {
            var button = row.AddIconButton(icon.Name, icon, Style.Plain, 32).At(Corner.TL, left, 12, Style.TouchHeight, Style.TouchHeight);
            button.ForMany().Clicked += () => settings.SetQualityDelta(delta);
            // Without a running UIPlay no message appears. The sign of the step chooses the words:
            // -1 was refused at the lowest quality, 1 at the highest.
            button.Refused += () => UIPlay.Instance?.ShowRefusal(delta < 0 ? "The lowest there is." : "The highest there is.", button.Transform);
            return button;
        }
    }
}
