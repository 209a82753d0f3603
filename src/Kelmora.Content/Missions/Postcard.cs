using System.Threading.Tasks;
using Kelmora.Content.Pages;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>A picture of the land with a line below it. Nothing else covers the land while it is shown.</summary>
internal sealed class Postcard : ELoreCache
{
    protected override string Title => Lore?.Name ?? "";

    protected override async ValueTask<DLG_Message?> FindBox() => await MessagePage.Picture.Reference;

    // A flight into a picture that looks another way than the player would turn the land on its side.
    public override CameraTransition CreateTransition() => CameraTransition_Instant.Default;
}
