using Kelmora.Rendering;

namespace Kelmora.Units;

/// <summary>Shows on the soldier's clothes what he has bought: a look for each tier.</summary>
public sealed class PU_Clothing : PassiveUpgrade
{
    public CustomizableItem[] Looks = [];

    private CustomizableItem? _worn;

    public override void RegisterBindTo(ESoldier soldier, bool enable)
    {
        base.RegisterBindTo(soldier, enable);
        if (!enable)
            Wear(null);
    }

    public override void SetLevel(int level)
    {
        base.SetLevel(level);
        Wear(Looks.Length == 0 ? null : Looks[Math.Clamp(level, 1, Looks.Length) - 1]);
    }

    private void Wear(CustomizableItem? look)
    {
        if (ReferenceEquals(look, _worn))
            return;
        if (_worn is not null)
            Soldier?.WearItem(_worn, false);
        _worn = look;
        if (look is not null)
            Soldier?.WearItem(look, true);
    }
}
