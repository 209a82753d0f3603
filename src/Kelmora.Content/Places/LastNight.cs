using Kelmora.Bases;
using Kelmora.Missions;

namespace Kelmora.Content.Places;

/// <summary>When the great lamp calls everybody who sleeps, it is night, whatever the clock said, and stays night until that wave is over.</summary>
internal sealed class LastNight : Component
{
    private const float Midnight = 0;
    private const float Hurry = 80;

    // Dark enough for the lamps to light what is around them.
    private static readonly TimeOfDay.LightCapture Sky = new()
    {
        SunColour = new(0.27f, 0.35f, 0.55f), ShadowIntensity = 0.55f,
        AmbientSkyColour = new(0.17f, 0.22f, 0.36f), AmbientColour = new(0.15f, 0.19f, 0.30f), AmbientGroundColour = new(0.10f, 0.10f, 0.15f),
    };

    private TimeOfDay.LightCapture _usual;
    private bool _isNight;

    public required World World;
    public required BaseSegment Lighthouse;

    protected override void OnCreate() => _usual = World.BattleSystem!.DefaultBattleLighting!.Capture;

    protected override void OnFrame()
    {
        var battles = World.BattleSystem!;
        if (battles.CountBattlesWithNoResult() == 0)
        {
            // The sky keeps its colour while it fades.
            SetNight(false);
            return;
        }
        var isLast = battles.GetBattleInstance(Lighthouse) is { } battle && !BattleSystem.IsResult(battle.Result) && battle.Level + 1 == Lighthouse.BattleConfiguration!.Waves.Length;
        battles.DefaultBattleLighting!.Capture = isLast ? Sky : _usual;
        SetNight(isLast);
    }

    protected override void OnDisable() => SetNight(false);

    private void SetNight(bool isNight)
    {
        if (isNight == _isNight || World.TimeOfDay is not { } day)
            return;
        _isNight = isNight;
        day.RegisterRateModifier(Hurry, isNight);
        day.RegisterTimeLimit(Midnight, isNight);
    }
}
