using Kelmora.Engine.Devices;

namespace Kelmora.Hud;

// Tells the player that he can't send the squad out while he views a base.
public sealed partial class UIBasePanel
{
    /// <summary>The text that says where to send the squad from.</summary>
    public string OutsideNote = "";

    private bool _hasToldOfOutside;

    /// <summary>Tells the player why the squad doesn't walk, once in each visit. False when he was told before.</summary>
    public bool RefuseOutside(Vector2 place)
    {
        if (_hasToldOfOutside)
            return false;
        _hasToldOfOutside = true;
        PlayUI?.ShowRefusal(World?.MissionSystemV2?.GetHasStartedExploring() == true ? OutsideNote : "The squad goes out once the first wave is held.", place);
        return true;
    }

    /// <summary>Shows the same text when the player presses the keys that steer the squad.</summary>
    private void AnswerKeys()
    {
        if (WalkKeys.Push != default && !InputState.Device.IsTextInputActive && PlayUI is { IsCovered: false })
            RefuseOutside(new Vector2(InputState.ScreenWidth, InputState.ScreenHeight) / 2);
    }
}
