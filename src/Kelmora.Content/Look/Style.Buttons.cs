using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Content.Look;

public static partial class Style
{
    private const float ButtonPadding = 16;

    /// <summary>For areas that can be pressed, but don't look like buttons.</summary>
    public static readonly ControlColors Unmoved = new(Color.White, Color.White, Color.White, Color.White);

    /// <summary>
    /// Adds an area around a page that leaves some of the land visible. A press there closes the page, and doesn't
    /// reach the land.
    /// </summary>
    public static SceneObject AddSurroundings(this SceneObject page, Action close)
    {
        const float farOutside = -3000;
        var around = page.AddRect<UIHitSurface>("Surroundings").Fill(farOutside, farOutside, farOutside, farOutside).SceneObject;
        var press = around.Add<Button>();
        press.Colors = Unmoved;
        press.Clicked += close;
        return around;
    }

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
        return button;
    }

    /// <summary>A button that is an icon.</summary>
    public static Button AddIconButton(this SceneObject parent, string name, Sprite icon, Color? face = null, float iconSize = 44)
    {
        var plate = parent.AddPanel(name, face ?? Panel);
        var button = plate.SceneObject.Add<Button>();
        button.Labels.Add(plate.SceneObject.AddIcon(icon).At(Corner.C, 0, 0, iconSize, iconSize));
        return button;
    }

    /// <summary>An icon without a background, which can be pressed in all of its rectangle.</summary>
    public static Button AddBareButton(this SceneObject parent, string name, Sprite icon, float iconSize = 30)
    {
        var button = parent.AddRect<Gui.UIHitSurface>(name).SceneObject.Add<Button>();
        button.Target = button.SceneObject.AddIcon(icon, Quiet).At(Corner.C, 0, 0, iconSize, iconSize);
        return button;
    }

    /// <summary>A button with an icon above its name.</summary>
    public static Button AddTallButton(this SceneObject parent, string label, Sprite icon) => parent.AddTallButton(label, icon, out _);

    public static Button AddTallButton(this SceneObject parent, string label, Sprite icon, out Image sign)
    {
        var button = parent.AddPanel(label).SceneObject.Add<Button>();
        sign = button.SceneObject.AddIcon(icon).At(Corner.T, 0, 14, 40, 40);
        var name = button.SceneObject.AddName(label, Small, side: Corner.C).Fill(4, 8, 4, 60);
        name.IsBold = false;
        name.SmallestSize = 18;
        button.Labels.Add(sign);
        button.Labels.Add(name);
        return button;
    }

    /// <summary>A sign on a disc with a dark rim, for marks over the land.</summary>
    public static Image AddDisc(this SceneObject parent, string name, Sprite icon, Color color, float size)
    {
        var rim = parent.AddRect<Image>(name).At(Corner.C, 0, 0, size, size);
        rim.Sprite = Shapes.Disc;
        rim.Color = Panel;
        rim.IsHitTarget = false;
        var disc = rim.SceneObject.AddRect<Image>("Disc").Fill(4, 4, 4, 4);
        disc.Sprite = Shapes.Disc;
        disc.Color = color;
        disc.IsHitTarget = false;
        rim.SceneObject.AddIcon(icon, color == Lamp ? Deep : Ink).At(Corner.C, 0, 0, size * 0.6f, size * 0.6f);
        return rim;
    }

    /// <summary>Makes a low button react a little beyond its edge, so that a finger can hit it.</summary>
    public static T Reaching<T>(this T button, float reach = 12) where T : Control
    {
        button.SceneObject.AddRect<Gui.UIHitSurface>("Reach").Fill(-reach, -reach, -reach, -reach).Transform.SiblingIndex = 0;
        return button;
    }

    /// <summary>
    /// Lets a button be pressed many times in a row. For all other buttons, a double click counts as one press.
    /// </summary>
    public static Button ForMany(this Button button)
    {
        button.IsForMany = true;
        return button;
    }

    /// <summary>The button that closes a panel: an X in its upper right corner.</summary>
    public static Button AddClose(this SceneObject panel) => panel.AddBareButton("Close", Icons.Close).At(Corner.TR, -6, -6, TouchHeight, TouchHeight);

    /// <summary>The button that goes back: an arrow before the title of a page.</summary>
    public static Button AddBack(this SceneObject panel) => panel.AddBareButton("Back", Icons.Left, 36).At(Corner.TL, 0, 12, TouchHeight, TouchHeight);

    /// <summary>A sound by its name; null in a run without sounds.</summary>
    internal static AudioClipBundle? FindSound(string name) => Assets.Find<AudioClipBundle>(name);

    internal static void Leaf() => FindSound("tab").PlayOrNull();

    /// <summary>A sign on the corner of something that wants attention.</summary>
    public static Image AddBadge(this SceneObject parent, string sign = "!")
    {
        var badge = parent.AddRect<Image>("Badge").At(Corner.TR, -12, -12, 30, 30, Corner.C);
        badge.Sprite = Shapes.Disc;
        badge.Color = Lamp;
        badge.IsHitTarget = false;
        badge.SceneObject.AddName(sign, Small, Deep, Corner.C);
        badge.SceneObject.Add<UINotification>();
        return badge;
    }
}
