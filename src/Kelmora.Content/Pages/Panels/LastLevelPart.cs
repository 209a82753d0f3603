using Kelmora.Engine.Interface;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>Replaces the offer of the next level by a note when the base has its last one.</summary>
internal sealed class LastLevelPart : Component
{
    private const string Complete = "This base has all the power there is.";

    public UIBaseSegmentStatus? Status;
    public SceneObject? Offer;
    public Text? Note;

    private string _offered = "";

    protected override void OnCreate() => _offered = Note!.Value;

    protected override void OnFrame()
    {
        var isLast = Status!.GetUpgradeCost().IsNone;
        Offer!.Active = !isLast;
        Note!.Value = isLast ? Complete : _offered;
    }
}
