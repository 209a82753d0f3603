using System.Collections.Generic;
using Kelmora.Content.Look;
using Kelmora.Engine;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Tests.Gui;

/// <summary>A store page with a row for each thing that is sold, filled every frame as screens do it.</summary>
public sealed class BoundPage
{
    public const int Rows = 100;

    private readonly UIItemBinding<Ware, WareRow> _items;

    public BoundPage(Scene scene)
    {
        Icons.Register();
        var root = RectObjects.NewRect("Canvas");
        Canvas = root.Add<Canvas>();
        var manager = root.AddRect("Pages").Fill().Add(new GUIManager { AutoDisable = false });
        Page = manager.SceneObject.AddRect<UIPage>("Store").Fill();
        Page.SceneObject.Active = false;
        var list = Page.SceneObject.AddPanel("Panel").At(Corner.C, 0, 0, 900, 900).SceneObject.AddList().Fill(12, 12, 12, 12);
        for (var i = 0; i < Rows; i++)
            Wares.Add(new Ware { Name = $"Ware {i}", Price = 100 + i * 10 });
        _items = new(BuildRow(list.Content!.SceneObject));
        scene.Add(root);
        Page.NavigateToSelf();
        Fill();
    }

    public Canvas Canvas { get; }
    public UIPage Page { get; }
    public List<Ware> Wares { get; } = [];

    /// <summary>Does all that the page does in a frame, except drawing.</summary>
    public void Fill()
    {
        _items.UpdateWithSource(Wares);
        for (var i = 0; i < _items.Count; i++)
            _items[i].Refresh();
        Canvas.Page.Refresh();
    }

    private static WareRow BuildRow(SceneObject list)
    {
        var row = list.AddCard("Row").Sized(-1, Style.TouchHeight).SceneObject;
        row.AddIcon(Icons.Crate).At(Corner.L, 18, 0, 48, 48);
        var name = row.AddName("{{Name}}").Fill(84, 0, 240);
        row.AddButton("<icon=Coin> {{Price}}", Style.Accent, out var price).At(Corner.R, 10, 0, 200, 68);
        return row.Add(new WareRow { DynamicText = new(name, price) });
    }

    public sealed class Ware
    {
        public string Name = "";
        public double Price;
    }

    public sealed class WareRow : Component, IUIItem<Ware>
    {
        public DynamicText DynamicText = new();
        private DynamicTextItem _price;

        public Ware Item { get; private set; } = null!;

        public void Initialise(Ware item)
        {
            Item = item;
            _price = DynamicText.GetDynamic("Price");
            DynamicText.SetDynamic("Name", item.Name);
            Refresh();
            SceneObject.Active = true;
        }

        public void Refresh()
        {
            _price.SetValue(Item.Price, NumberFormat.Clicker);
            DynamicText.Push();
        }
    }
}
