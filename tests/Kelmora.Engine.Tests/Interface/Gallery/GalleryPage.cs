using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>A page with samples of all parts of the interface, one sheet at a time. The buttons above change the sheet.</summary>
internal sealed class GalleryPage
{
    /// <summary>The sheets and their names. A new sheet is added here.</summary>
    private static readonly (string Name, Action<SceneObject> Build)[] Sheets =
    [
        ("Controls", ControlSheet.Build),
        ("Texts", TextSheet.Build),
        ("Icons", IconSheet.Build),
        ("Cards", CardSheet.Build),
        ("Shapes", ShapeSheet.Build),
        ("Dialogs", DialogSheet.Build),
        ("Tabs", TabSheet.Build),
        ("Speech", TalkSheet.Build),
        ("Models", ModelSheet.Build),
    ];

    private readonly List<UIPage> _pages = [];

    private GalleryPage(SceneObject root)
    {
        Icons.Register();
        var ground = root.AddRect<Image>("Ground").Fill();
        ground.Color = Color.Hex(0x54703F);
        var buttons = root.AddRow("Sheets").AlongTop(Style.TouchHeight, 24, 24, 24);
        buttons.Expands = true;
        var book = root.AddRect("Book").Fill(24, 24, 24, 136);
        book.Add(new GUIManager { AutoDisable = false });
        foreach (var (name, build) in Sheets)
        {
            var page = book.AddRect<UIPageAnimated>(name).Fill();
            page.SceneObject.Add<CanvasGroup>();
            page.SceneObject.Active = false;
            build(page.SceneObject);
            _pages.Add(page);
            buttons.SceneObject.AddButton(name).Clicked += page.NavigateToSelf;
        }
        book.Get<GUIManager>()!.Entry = _pages[0];
    }

    public IReadOnlyList<UIPage> Pages => _pages;

    /// <summary>Builds a canvas with the gallery on it, which belongs to no scene yet.</summary>
    public static SceneObject Build(out GalleryPage gallery)
    {
        var root = RectObjects.NewRect("Canvas");
        root.Add<Canvas>();
        gallery = new GalleryPage(root);
        return root;
    }
}
