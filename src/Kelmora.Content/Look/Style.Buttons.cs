using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Content.Look;

public static partial class Style
{
    private const float ButtonPadding = 16;

    /// <summary>For grounds that are pressed, but are no buttons to look at.</summary>
    public static readonly ControlColors Unmoved = new(Color.White, Color.White, Color.White, Color.White);

    /// <summary>
    /// A button with its label, in which icons may stand: "&lt;icon=Coin&gt; 133". Accent is for the one thing to do here,
    /// plain for all others.
    /// </summary>
    public static Button AddButton(this SceneObject parent, string label, Color? face = null) => parent.AddButton(label, face, out _);

    public static Button AddButton(this SceneObject parent, string label, Color? face, out Text text)
    {
        var plate = parent.AddPanel(label, face ?? Plain);
        var button = plate.SceneObject.Add<Button>();
        text = plate.SceneObject.AddName(label, Normal, face == Amber ? Deep : Ink, Corner.C).Fill(ButtonPadding, 0, ButtonPadding);
        button.Labels.Add(text);
        button.Clicked += Click;
        return button;
    }

    /// <summary>A button that is an icon.</summary>
    public static Button AddIconButton(this SceneObject parent, string name, Sprite icon, Color? face = null, float iconSize = 44)
    {
        var plate = parent.AddPanel(name, face ?? Panel);
        var button = plate.SceneObject.Add<Button>();
        button.Labels.Add(plate.SceneObject.AddIcon(icon).At(Corner.C, 0, 0, iconSize, iconSize));
        button.Clicked += Click;
        return button;
    }

    /// <summary>An icon without a face, that is hit over all of its rectangle.</summary>
    public static Button AddBareButton(this SceneObject parent, string name, Sprite icon, float iconSize = 30)
    {
        var button = parent.AddRect<Gui.UIHitSurface>(name).SceneObject.Add<Button>();
        button.Target = button.SceneObject.AddIcon(icon, Quiet).At(Corner.C, 0, 0, iconSize, iconSize);
        button.Clicked += Click;
        return button;
    }

    /// <summary>The X in the upper right corner of a panel.</summary>
    public static Button AddClose(this SceneObject panel) => panel.AddBareButton("Close", Icons.Close).At(Corner.TR, -6, -6, TouchHeight, TouchHeight);

    /// <summary>The arrow before the title of a page.</summary>
    public static Button AddBack(this SceneObject panel) => panel.AddBareButton("Back", Icons.Left, 36).At(Corner.TL, 0, 12, TouchHeight, TouchHeight);

    /// <summary>A sound of this run, or none where there are no sounds.</summary>
    internal static AudioClipBundle? FindSound(string name) => Assets.Find<AudioClipBundle>(name);

    private static void Click() => FindSound("click").PlayOrNull();

    /// <summary>A sign on the corner of something that wants attention.</summary>
    public static Image AddBadge(this SceneObject parent, string sign = "!")
    {
        var badge = parent.AddRect<Image>("Badge").At(Corner.TR, -12, -12, 30, 30, Corner.C);
        badge.Sprite = Shapes.Disc;
        badge.Color = Lamp;
        badge.IsHitTarget = false;
        badge.SceneObject.AddName(sign, Small, Deep, Corner.C);
        return badge;
    }
}
