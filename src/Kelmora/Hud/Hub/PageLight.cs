namespace Kelmora.Hud;

/// <summary>Puts a light over that of the time of day while this component is switched on.</summary>
public sealed class PageLight : UIPlayComponent
{
    private const float Rate = 2.5f;

    public LightSnapshot? Lighting;

    private TimeOfDay? _day;

    protected override void OnEnable()
    {
        if (Lighting is null || World?.TimeOfDay is not { } time)
            return;
        (_day = time).BeginOverride(Lighting, Rate);
    }

    protected override void OnDisable()
    {
        if (Lighting is not null && _day.IsAlive())
            _day.EndOverride(Lighting);
        _day = null;
    }
}
