using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Content.Look;

public static partial class Style
{
    private const float LineHeight = 12;

    /// <summary>A row with a name and a switch at its end; a press anywhere on it counts.</summary>
    public static Toggle AddToggle(this SceneObject parent, string label)
    {
        var row = parent.AddCard(label);
        var toggle = row.SceneObject.Add<Toggle>();
        toggle.Labels.Add(row.SceneObject.AddName(label).Fill(Margin, 0, 124));
        toggle.Labels[0].Get<Text>()!.IsBold = false;
        AddSwitch(row.SceneObject, "Off", Well, Faint, Corner.L);
        toggle.Mark = AddSwitch(row.SceneObject, "On", Accent, Ink, Corner.R);
        return toggle;
    }

    private static SceneObject AddSwitch(SceneObject row, string name, Color face, Color knob, Corner side)
    {
        var ground = row.AddRect<Image>(name).At(Corner.R, 20, 0, 84, 44);
        ground.Sprite = Shapes.Switch;
        ground.Color = face;
        ground.IsHitTarget = false;
        AddKnob(ground.SceneObject, 36).At(side, 4, 0, 36, 36).Color = knob;
        return ground.SceneObject;
    }

    /// <summary>
    /// A slider. Its rectangle is as wide as the way of the knob. It reacts in its whole height, and where the knob
    /// stands out.
    /// </summary>
    public static Slider AddSlider(this SceneObject parent, string name = "Slider")
    {
        const float knob = 40;
        var slider = parent.AddRect<UIHitSurface>(name).SceneObject.Add<Slider>();
        slider.SceneObject.AddRect<UIHitSurface>("Reach").Fill(-knob / 2, 0, -knob / 2);
        var line = slider.SceneObject.AddBar(out var fill);
        line.At(Corner.L, 0, 0, 0, LineHeight);
        line.RectTransform.SetAnchors(new(0, 0.5f), new(1, 0.5f));
        var way = slider.SceneObject.AddRect("Way").Fill();
        var handle = AddKnob(way, knob);
        handle.RectTransform.At(new(0, 0.5f), default, new(knob), new(0.5f, 0.5f));
        handle.RectTransform.AnchoredPosition = default;
        slider.Target = handle;
        slider.Fill = fill;
        slider.Handle = handle.RectTransform;
        return slider;
    }

    /// <summary>A progress bar: set <see cref="Slider.Value"/> from 0 to 1. The player can't move it.</summary>
    public static Slider AddProgress(this SceneObject parent, Color? color = null, string name = "Progress")
    {
        var bar = parent.AddBar(out var fill);
        bar.SceneObject.Name = name;
        bar.IsHitTarget = false;
        ((Image)fill.SceneObject.Get<Graphic>()!).Color = color ?? Accent;
        var progress = bar.SceneObject.Add<Slider>();
        progress.Fill = fill;
        return progress;
    }

    /// <summary>Adds the background of a bar, and the part that reaches up to its value.</summary>
    private static Image AddBar(this SceneObject parent, out RectTransform fill)
    {
        var line = parent.AddRect<Image>("Line");
        line.Sprite = Shapes.Line;
        line.Color = Well;
        line.IsHitTarget = false;
        var filled = line.SceneObject.AddRect<Image>("Fill").Fill();
        filled.Sprite = Shapes.Line;
        filled.Color = Accent;
        filled.IsHitTarget = false;
        fill = filled.RectTransform;
        return line;
    }

    private static Image AddKnob(SceneObject parent, float size)
    {
        var knob = parent.AddRect<Image>("Knob").At(Corner.C, 0, 0, size, size);
        knob.Sprite = Shapes.Disc;
        knob.Color = Ink;
        knob.IsHitTarget = false;
        return knob;
    }

    /// <summary>A text field with one line.</summary>
    public static TextInput AddInput(this SceneObject parent, string placeholder, string name = "Input")
    {
        var well = parent.AddPanel(name, Well);
        var input = well.SceneObject.Add<TextInput>();
        input.Mark = well.SceneObject.AddSelection();
        var frame = well.SceneObject.AddRect<RectMask>("Frame").Fill(20, 0, 20);
        input.Placeholder = frame.SceneObject.AddText(placeholder, Normal, Faint);
        input.Text = frame.SceneObject.AddText("");
        return input;
    }

    /// <summary>
    /// A list that is dragged up and down. It has no scroll bar; a part of the next row shows that there is more. Its
    /// rows go below <see cref="ScrollView.Content"/>.
    /// </summary>
    public static ScrollView AddList(this SceneObject parent, string name = "List", float gap = Gap) =>
        parent.AddList<ScrollView, VerticalLayout>(name, gap);

    public static TView AddList<TView, TLayout>(this SceneObject parent, string name, float gap = Gap) where TView : ScrollView, new()
        where TLayout : LayoutGroup, new()
    {
        var view = parent.AddRect<UIHitSurface>(name).SceneObject.Add<TView>();
        view.SceneObject.Add<RectMask>();
        var content = view.SceneObject.AddRect<TLayout>("Content");
        content.Spacing = new(gap);
        content.SceneObject.Add<FitToContent>().Width = false;
        view.Content = content.AlongTop(0).RectTransform;
        return view;
    }
}
