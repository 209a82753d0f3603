using Kelmora.Engine.Interface;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>The label with the name of one hero.</summary>
public class UIHeroNameItem : Component
{
    public Text? TxtName;

    public UIHeroNames? HeroNamesUI { get; private set; }
    public EMPNPC? Hero { get; private set; }

    /// <summary>When a plate or the edge of the screen last left no room for the name.</summary>
    internal double CrowdedAt = double.MinValue;

    public void Initialise(UIHeroNames heroNamesUI, EMPNPC hero)
    {
        HeroNamesUI = heroNamesUI;
        Hero = hero;
        if (TxtName is null || hero.Hero is not { } known)
            return;
        TxtName.Value = known.Name;
        TxtName.Color = known.Color;
    }
}
