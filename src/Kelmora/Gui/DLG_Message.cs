using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>Tells the player something.</summary>
[StandIn]
public sealed class DLG_Message : Component
{
    public Text Title = null!;
    public Text Message = null!;
    public Button CloseButton = null!;

    public DLG_Message Begin(string title, string text)
    {
        Title.Value = title;
        Message.Value = text;
        SceneObject.Active = true;
        return this;
    }

    public void Hide() => SceneObject.Active = false;

    protected override void OnEnable() => CloseButton.Clicked += Hide;
    protected override void OnDisable() => CloseButton.Clicked -= Hide;
}
