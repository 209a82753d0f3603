using Kelmora.Engine.Interface;

namespace Kelmora.Menus;

/// <summary>A hidden button that opens debug mode: when it is held long enough, it asks for the access code.</summary>
public sealed class UIDevModeButton : Component, IPointerDownHandler, IPointerUpHandler
{
    private const float HoldDuration = 5;

    // The name of a setting beside the program. When it is missing or empty, no code is accepted.
    private const string AccessCodeSetting = "Kelmora.AccessCode";

    public TextInput? InputField;

    /// <summary>The object that holds the input field.</summary>
    public SceneObject? Panel;

    private double? _press;

    public void OnPointerDown(PointerEvent pointer) => _press = Clock.UnscaledNow;
    public void OnPointerUp(PointerEvent pointer) => _press = null;

    public void HidePanel() => Panel?.Active = false;

    protected override void OnFirstFrame() => InputField?.EditEnded += TryCode;

    protected override void OnFrame()
    {
        if (_press is not { } since || Clock.UnscaledNow - since <= HoldDuration)
            return;
        _press = null;
        Panel?.Active = true;
    }

    private void TryCode(string text)
    {
        if (AppContext.GetData(AccessCodeSetting) is not string { Length: > 0 } code || text != code)
            return;
        Game.Instance?.SetDebugMode(true).Forget();
        InputField?.SetWithoutEvent("");
    }
}
