/*
 * Puts a title and a note in place of a base's controls while the base isn't lit. Build creates
 * the texts and the component, which then asks Describe for the current words in each frame. An
 * empty title is the signal that the controls may show.
 */
using Kelmora.Bases;
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>
/// Shows why a base is dark and how it is lit, in place of the waves and levels that it can't have yet.
/// </summary>
internal sealed class UnlitPart : Component
{
    public UIBaseSegmentStatus? Status;

    /// <summary>The controls that only a lit base offers.</summary>
    public CanvasGroup? Offers;

    public Text? Title;
    public Text? Note;

    public static void Build(UIBaseSegmentStatus panel, SceneObject side, SceneObject offers)
    {
        var dark = side.AddRect("Unlit").Fill(right: Style.Margin);
        var title = dark.AddName("").At(Corner.TL, 0, 24, 400, 40);
        side.Add(new UnlitPart
        {
            Status = panel, Offers = offers.Add<CanvasGroup>(), Title = title,
            Note = dark.AddText("", Style.Small, Style.Quiet, new(0, 1)).Fill(top: 76)
        });
    }

    protected override void OnFrame()
    {
        var (title, note) = Describe(Status!.Segment);
        Title!.Value = title;
        Note!.Value = note;
        // The controls turn invisible but stay active. Blocking hits has to change along with the
        // alpha, or unseen controls could still catch presses.
        Offers!.Alpha = title.Length == 0 ? 1 : 0;
        Offers.BlocksHits = title.Length == 0;
    }

    /// <summary>
    /// A missing segment counts as lit. Only the first activator decides between the two dark
    /// texts, and an empty list gets the last one.
    /// </summary>
    private static (string Title, string Note) Describe(BaseSegment? segment) => segment?.Mode switch
    {
        null or BaseSegment.Modes.Activated => ("", ""),
        BaseSegment.Modes.Triggered => ("Not lit", $"The beacon is up, but nothing feeds it. {segment.Configuration.Description}"),
        BaseSegment.Modes.Hostile => ("Taken", "Others hold this base. Wear their turrets down, and it is free."),
        _ when segment.Activators is [{ EnablePlayerActivation: false }, ..] => ("Dark", $"Too far gone for hands. {DescribeWaker(segment)} wakes it."),
        _ => ("Dark", "The light is out. Send the squad here to raise the beacon."),
    };

    /// <summary>
    /// Both results end in a comma, because the caller appends "wakes it." The general wording
    /// serves when no kind is found or it has no next upgrade.
    /// </summary>
    private static string DescribeWaker(BaseSegment segment) => TurretFuse.FindKindBelow(segment) is { Type.NextUpgrade: { } first } below
        ? $"A {first.Name}, fused from two {below.Name}s in another base," : "A stronger turret, fused in another base,";
}
