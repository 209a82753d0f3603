using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using static Kelmora.Engine.Tests.Interface.Gallery.GalleryStyle;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>Shows everything the interface has on one page, side by side on wide windows and in two columns on tall ones.</summary>
internal sealed class GalleryPage : Component
{
    private const float Margin = 24;
    private const float HeaderHeight = 96;

    private readonly GridLayout _cards;
    private readonly Canvas _canvas;
    private Text _answer = null!;

    private GalleryPage(Canvas canvas)
    {
        _canvas = canvas;
        var root = canvas.SceneObject;
        InlineIcons.Register("Coin", GalleryIcons.Coin);
        InlineIcons.Register("Gem", GalleryIcons.Gem);
        InlineIcons.Register("Heart", GalleryIcons.Heart);

        var ground = root.AddRect<Image>("Ground");
        ground.Color = Color.Hex(0x54703F);
        ground.RectTransform.Fill();
        BuildHeader(root);

        _cards = root.AddRect<GridLayout>("Cards");
        _cards.SceneObject.Rect().Fill(Margin, Margin, Margin, HeaderHeight + Margin * 2);
        _cards.Spacing = new(Margin);
        BuildButtons(AddCard("Buttons"));
        BuildChoices(AddCard("Choices"));
        BuildList(AddCard("List"));
        BuildTexts(AddCard("Texts"));
        BuildPictures(AddCard("Pictures"));
        BuildGrid(AddCard("Inventory"));
    }

    public static GalleryPage Build(Canvas canvas) => (GalleryPage)canvas.SceneObject.Add(new GalleryPage(canvas));

    protected override void OnEnable() => Arrange();
    protected override void OnFrame() => Arrange();

    private void Arrange()
    {
        var isTall = InputState.ScreenHeight > InputState.ScreenWidth;
        _canvas.ReferenceSize = isTall ? new(1080, 1920) : new(1920, 1080);
        var (columns, rows) = isTall ? (2, 3) : (3, 2);
        var room = _cards.RectTransform.Size;
        _cards.Columns = columns;
        _cards.CellSize = new((room.X - Margin * (columns - 1)) / columns, (room.Y - Margin * (rows - 1)) / rows);
    }

    private static void BuildHeader(SceneObject root)
    {
        var header = AddPanel(root, "Header", Panel);
        var rect = header.RectTransform;
        rect.SetAnchors(new(0, 1), Vector2.One);
        rect.SetOffsets(new(Margin, -HeaderHeight - Margin), new(-Margin, -Margin));
        AddText(header.SceneObject, "Gallery", Large).RectTransform.Fill(Margin);
        AddText(header.SceneObject, "<color=#DEA600><icon=Coin></color> 12.5k    <color=#3BA7D9><icon=Gem></color> 340", anchor: new(1, 0.5f))
            .RectTransform.Fill(right: Margin);
    }

    private SceneObject AddCard(string title)
    {
        var card = AddPanel(_cards.SceneObject, title, Panel).SceneObject;
        var heading = AddText(card, title, Small, Quiet, new(0, 1));
        heading.IsBold = true;
        heading.RectTransform.Fill(Margin, 0, Margin, 14);
        var body = card.AddRect("Body");
        body.Rect().Fill(Margin, Margin, Margin, 52);
        return body;
    }

    private void BuildButtons(SceneObject body)
    {
        var column = body.Add<VerticalLayout>();
        column.Spacing = new(12);
        column.Expands = true;
        var first = AddRow(body);
        var second = AddRow(body);
        _answer = AddText(body, "Nothing was pressed yet.", Small, Quiet, new(0, 0.5f));
        AddAnswering(first, "Build", Accent);
        AddAnswering(first, "Upgrade", Amber);
        AddAnswering(second, "Close", Plain);
        AddAnswering(second, "Demolish", Danger);
        AddAnswering(AddRow(body), "Not now", Accent).Interactable = false;
    }

    private Button AddAnswering(SceneObject parent, string label, Color color)
    {
        var button = AddButton(parent, label, color);
        button.Clicked += () => _answer.Value = $"You pressed <b>{label}</b>.";
        return button;
    }

    private static SceneObject AddRow(SceneObject body)
    {
        var row = body.AddRect<HorizontalLayout>("Row");
        row.Spacing = new(12);
        row.Expands = true;
        row.SceneObject.Add<LayoutElement>().Preferred = new(-1, TouchHeight);
        return row.SceneObject;
    }

    private static void BuildChoices(SceneObject body)
    {
        var column = body.Add<VerticalLayout>();
        column.Spacing = new(8);
        column.Expands = true;
        foreach (var part in new Component[]
        {
            AddToggle(body, "Show the range of towers", true), AddToggle(body, "Shake the camera", false),
            AddSlider(body, 0.65f), AddInput(body, "Name of the base"),
        })
            part.SceneObject.Add<LayoutElement>().Preferred = new(-1, 72);
    }

    private static void BuildList(SceneObject body)
    {
        var scroll = AddPanel(body, "Scroll", Field.WithAlpha(0.5f)).SceneObject.Add<ScrollView>();
        scroll.SceneObject.Rect().Fill();
        scroll.SceneObject.Add<RectMask>();
        var content = scroll.SceneObject.AddRect<VerticalLayout>("Content");
        content.SceneObject.Add<FitToContent>().Width = false;
        content.Padding = new(10);
        content.Spacing = new(8);
        var rect = content.RectTransform;
        rect.SetAnchors(new(0, 1), Vector2.One);
        rect.Pivot = new(0.5f, 1);
        rect.SetOffsets(new(0, -100), default);
        scroll.Content = rect;
        string[] names = ["Watch tower", "Field hospital", "Radar", "Barracks", "Workshop", "Generator", "Wall", "Landing pad"];
        for (var i = 0; i < names.Length; i++)
        {
            var row = AddPanel(content.SceneObject, names[i], Plain.WithAlpha(0.7f)).SceneObject;
            row.Add<LayoutElement>().Preferred = new(-1, 92);
            AddIcon(row, GalleryIcons.All[i], Bright).RectTransform.At(new(0, 0.5f), new(16, 0), new(52, 52));
            AddText(row, $"{names[i]}\n<size=22><color=#A3B3BE>Level {i + 1}</color></size>").RectTransform.Fill(84, 0, 150, 0);
            AddButton(row, $"<icon=Coin> {(i + 1) * 75}", Amber, Small + 2).RectTransform.At(new(1, 0.5f), new(-10, 0), new(132, 64));
        }
    }

    private static void BuildTexts(SceneObject body)
    {
        var column = body.Add<VerticalLayout>();
        column.Spacing = new(6);
        AddText(body, "Large, 44", Large);
        AddText(body, "Normal with <b>bold</b>, <color=#3BA7D9>blue</color> and <color=#DEA600>amber</color>");
        AddText(body, "Small text breaks its lines where it has to, and a reward stands among the words: 50 <color=#DEA600><icon=Coin></color> and " +
            "3 <color=#E5533D><icon=Heart></color> for whoever holds the bridge until morning.", Small, Quiet);
        AddText(body, "基地は守られた · 你好，世界 · 안녕하세요", Small);
        AddText(body, "ÄÖÜ ß é ñ ø ł — Привет, Γειά", Small);
    }

    private static void BuildPictures(SceneObject body)
    {
        var grid = body.Add<GridLayout>();
        grid.CellSize = new(128, 150);
        grid.Spacing = new(10);
        grid.Alignment = new(0.5f, 0);

        var sliced = AddPanel(AddCell(body, "Nine-slice"), "Sliced", Bright, Pill);
        sliced.RectTransform.At(new(0.5f, 0.5f), default, new(120, 60));

        var plain = AddIcon(AddCell(body, "Stretched"), GalleryIcons.Heart, Danger);
        plain.KeepsAspect = false;
        plain.RectTransform.Fill();

        AddIcon(AddCell(body, "Kept aspect"), GalleryIcons.Shield).RectTransform.Fill();

        var raw = AddCell(body, "Texture").AddRect<RawImage>("Raw");
        raw.Picture = Chequered();
        raw.RectTransform.At(new(0.5f, 0.5f), default, new(96, 96));

        var ring = AddCell(body, "Own mesh").AddRect<RingGraphic>("Ring");
        ring.Color = Amber;
        ring.RectTransform.At(new(0.5f, 0.5f), default, new(96, 96));

        var mask = AddCell(body, "Masks").AddRect<RectMask>("Outer").SceneObject;
        mask.Rect().At(new(0.5f, 0.5f), default, new(110, 70));
        var inner = AddPanel(mask, "Inner", Accent).SceneObject;
        inner.Rect().At(new(0.5f, 0.5f), default, new(90, 200));
        inner.Add<RectMask>();
        AddIcon(inner, GalleryIcons.Tower).RectTransform.At(new(0.5f, 0.5f), new(20, 0), new(110, 110));

        var model = AddCell(body, "Model").AddRect<MeshGraphic>("House");
        model.Model = HouseMesh.Build();
        model.Materials.Add(new Material("Lit"));
        model.RectTransform.SizeDelta = new(2);
        model.RectTransform.LocalScale = new(44);
        model.RectTransform.LocalRotation = Turn.Euler(-18, 0, 0) * Turn.Euler(0, 32, 0);
    }

    private static SceneObject AddCell(SceneObject body, string label)
    {
        var cell = body.AddRect(label);
        AddText(cell, label, Small, Quiet, new(0.5f, 0)).Wraps = false;
        var picture = cell.AddRect("Picture");
        picture.Rect().Fill(10, 34, 10, 4);
        return picture;
    }

    private static void BuildGrid(SceneObject body)
    {
        var grid = body.Add<GridLayout>();
        grid.CellSize = new(100, 100);
        grid.Spacing = new(12);
        grid.Alignment = new(0.5f, 0);
        for (var i = 0; i < 12; i++)
        {
            var slot = AddPanel(body, $"Slot {i}", Field).SceneObject;
            slot.Add<Button>();
            if (i >= 8)
            {
                slot.Add<CanvasGroup>().Alpha = 0.4f;
                continue;
            }
            AddIcon(slot, GalleryIcons.All[i], i % 3 == 0 ? Amber : Ink).RectTransform.Fill(18, 22, 18, 14);
            AddText(slot, $"{i * i + 1}", Small, anchor: new(1, 0)).RectTransform.Fill(0, 2, 8, 0);
        }
    }

    private static Texture Chequered()
    {
        var texture = new Texture(8, 8, name: "Chequered") { Filter = TextureFilter.Point };
        var pixels = texture.Edit<Color32>();
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = (i + i / 8) % 2 == 0 ? Color32.Hex(0x5E9A9C) : Color32.Hex(0xC9B183);
        return texture;
    }
}
