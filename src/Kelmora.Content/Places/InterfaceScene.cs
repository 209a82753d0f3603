using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Content.Places;

/// <summary>All pages and dialogs of the game, from the page at the back to the dialogs in front.</summary>
internal static class InterfaceScene
{
    public const string PlayPage = "UIPlay";
    public const string Confirm = "DLG_Confirm";
    public const string Message = "DLG_Message";
    public const string IdleIncome = "DLG_IdleIncome";

    private static readonly Vector2 DialogSize = new(860, 460);

    public static void Build(Scene scene)
    {
        var root = RectObjects.NewRect("Interface");
        root.Add<Canvas>().SortOrder = Style.PageOrder;
        root.Add<EventSystem>();
        var dialogs = RectObjects.NewRect("Dialogs");
        dialogs.Add<Canvas>().SortOrder = Style.DialogOrder;
        dialogs.Add(new DialogBoxManager { BackAction = GUIManager.BackActions.Entry, AutoDisable = false });

        var page = root.AddRect("Play");
        page.Rect().Fill();
        page.Active = false;
        var hud = page.Add<UIPlay>();
        hud.PlayDispatcher = BuildHands(page);
        hud.Status = BuildStatus(page);
        var self = new SceneReference(SceneGuids.Interface);
        hud.DLG_ConfirmRef = new CrossSceneReference<DLG_Confirm>(self, Confirm);
        hud.DLG_MessageRef = new CrossSceneReference<DLG_Message>(self, Message);

        var table = new SceneObject(CrossSceneReferences.DefaultName);
        table.Add<CrossSceneReferences>().Items =
        [
            new() { Id = PlayPage, Instance = hud },
            new() { Id = IdleIncome, Instance = BuildIdleIncome(dialogs) },
            new() { Id = Message, Instance = BuildMessage(dialogs) },
            new() { Id = Confirm, Instance = BuildConfirm(dialogs) },
        ];
        scene.Add(root);
        scene.Add(dialogs);
        scene.Add(table);
    }

    /// <summary>What no control takes is meant for the world: the surface lies below them all.</summary>
    private static UXPlayDispatcher BuildHands(SceneObject page)
    {
        var surface = page.AddRect<UXInteractionSurface>("Surface");
        surface.RectTransform.Fill();
        var dispatcher = page.AddRect<UXPlayDispatcher>("Hands");
        dispatcher.Interactions = surface;
        return dispatcher;
    }

    private static StatusBar BuildStatus(SceneObject page)
    {
        var bar = page.AddPanel("Status", Style.Panel);
        bar.IsHitTarget = false;
        bar.RectTransform.At(new(1, 1), new(-Style.Margin, -Style.Margin), new(620, 64));
        var day = bar.SceneObject.AddText("");
        day.RectTransform.Fill(left: Style.Margin);
        var money = bar.SceneObject.AddText("", anchor: new(1, 0.5f));
        money.RectTransform.Fill(right: Style.Margin);
        return (StatusBar)bar.SceneObject.Add(new StatusBar { Money = money, Day = day });
    }

    private static DLG_Confirm BuildConfirm(SceneObject root)
    {
        var box = BuildDialog(root, Confirm, out var title, out var text);
        var accept = box.AddButton("Accept", Style.Accent, out var label);
        accept.RectTransform.At(new(1, 0), new(-Style.Margin, Style.Margin), new(390, Style.TouchHeight));
        var decline = box.AddButton("Cancel", Style.Plain, out _);
        decline.RectTransform.At(Vector2.Zero, new(Style.Margin), new(390, Style.TouchHeight));
        (title.Value, text.Value, label.Value) = ("{{Title}}", "{{Message}}", "{{Accept}}");
        var dialog = (DLG_Confirm)Above(box).Add(new DLG_Confirm { DynamicText = new(title, text, label), animatedContent = box.Rect() });
        accept.Clicked += dialog.Accept;
        decline.Clicked += dialog.Reject;
        return dialog;
    }

    private static DLG_Message BuildMessage(SceneObject root)
    {
        var box = BuildDialog(root, Message, out var title, out var text);
        (title.Value, text.Value) = ("{{Title}}", "{{Message}}");
        var dialog = (DLG_Message)Above(box).Add(new DLG_Message { DynamicText = new(title, text), animatedContent = box.Rect() });
        AddClose(box, "Close").Clicked += dialog.Hide;
        return dialog;
    }

    private static DLG_IdleIncome BuildIdleIncome(SceneObject root)
    {
        var box = BuildDialog(root, IdleIncome, out var title, out var text);
        title.Value = "While you were away";
        var note = box.AddText("Your bases went on earning.", Style.Normal, Style.Quiet, new(0, 1));
        note.RectTransform.Fill(Style.Margin * 1.5f, 0, Style.Margin, 110);
        text.Size = Style.Large;
        text.Color = Style.Amber;
        text.Anchor = new(0.5f, 0.45f);
        return (DLG_IdleIncome)Above(box).Add(new DLG_IdleIncome { Message = text, CloseButton = AddClose(box, "Collect"), animatedContent = box.Rect() });
    }

    /// <summary>A box over a dimmed game, switched off until it is needed.</summary>
    private static SceneObject BuildDialog(SceneObject root, string name, out Text title, out Text text)
    {
        var dim = root.AddRect<Image>(name);
        dim.Color = Color.Black.WithAlpha(0.4f);
        dim.RectTransform.Fill();
        dim.SceneObject.Active = false;
        var box = dim.SceneObject.AddBox("Box");
        box.RectTransform.At(new(0.5f, 0.5f), default, DialogSize);
        title = box.SceneObject.AddText("", Style.Large, anchor: new(0, 1));
        title.RectTransform.Fill(Style.Margin * 1.5f, 0, Style.Margin, Style.Margin);
        text = box.SceneObject.AddText("", anchor: new(0, 1));
        text.RectTransform.Fill(Style.Margin * 1.5f, Style.TouchHeight + Style.Margin, Style.Margin * 1.5f, 110);
        return box.SceneObject;
    }

    private static Button AddClose(SceneObject box, string label)
    {
        var close = box.AddButton(label, Style.Accent, out _);
        close.RectTransform.At(new(0.5f, 0), new(0, Style.Margin), new(390, Style.TouchHeight));
        return close;
    }

    private static SceneObject Above(SceneObject box) => box.Transform.Parent!.SceneObject;
}
