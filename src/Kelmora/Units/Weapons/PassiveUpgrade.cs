namespace Kelmora.Units;

/// <summary>Works by itself for one soldier; a higher level makes it stronger.</summary>
public class PassiveUpgrade : Component
{
    public ESoldier? Soldier;
    public int Level = 1;

    public World? World => Soldier.IsAlive() ? Soldier.World : null;

    public virtual void RegisterBindTo(ESoldier soldier, bool enable) => Soldier = soldier;

    public virtual void SetLevel(int level) => Level = level;

    protected override void OnCreate()
    {
        if (Soldier.IsAlive())
            RegisterBindTo(Soldier, true);
    }
}
