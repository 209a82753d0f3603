using Kelmora.Engine.Devices;

namespace Kelmora.Hud;

// Who looks at a base sends nobody out.
public sealed partial class UIBasePanel
{
    /// <summary>Where the squad is sent out.</summary>
    public string OutsideNote = "";

    private bool _hasToldOfOutside;

    /// <summary>Whoever wants the squad to go somewhere hears why it doesn't, once in each visit. False when he has heard it.</summary>
    public bool RefuseOutside(Vector2 place)
    {
        if (_hasToldOfOutside)
            return false;
        _hasToldOfOutside = true;
        PlayUI?.ShowRefusal(World?.MissionSystemV2?.GetHasStartedExploring() == true ? OutsideNote : "The squad goes out once the first wave is held.", place);
        return true;
    }

    /// <summary>Answers the keys that walk the hero outside.</summary>
    private void AnswerKeys()
    {
        if (WalkKeys.Push != default && !InputState.Device.IsTextInputActive && PlayUI is { IsCovered: false })
            RefuseOutside(new Vector2(InputState.ScreenWidth, InputState.ScreenHeight) / 2);
    }
}
