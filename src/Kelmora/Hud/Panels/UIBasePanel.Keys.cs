using Kelmora.Engine.Devices;

namespace Kelmora.Hud;

// Who looks at a base walks nobody.
public sealed partial class UIBasePanel
{
    /// <summary>Where the keys walk the hero.</summary>
    public string KeysNote = "";

    private bool hasToldOfKeys;

    /// <summary>The keys that walked the hero outside say why they don't, once in each visit.</summary>
    private void TellOfKeys()
    {
        if (hasToldOfKeys || WalkKeys.Push == default || InputState.Device.IsTextInputActive || PlayUI is not { IsCovered: false } hud)
            return;
        hasToldOfKeys = true;
        hud.ShowRefusal(World?.MissionSystemV2?.GetHasStartedExploring() == true
            ? KeysNote : "The squad goes out once the first wave is held.",
            new Vector2(InputState.ScreenWidth, InputState.ScreenHeight) / 2);
    }
}
