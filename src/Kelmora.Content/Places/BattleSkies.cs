using Kelmora.Bases;
using Kelmora.Missions;

namespace Kelmora.Content.Places;

/// <summary>
/// The sky of battles, by day and by night. When the great lamp calls all sleepers, it becomes night, whatever the time
/// was, and stays night until that wave is over. The first lamp of all is lit by night as well: while the squad raises it, the rest
/// of the evening passes quickly.
/// </summary>
internal sealed class BattleSkies : Component
{
    // Where the day's clock waits during a battle at night. Each hour of the night is nearer to it than the day is.
    private const float LateNight = 54;
    private const float Hurry = 600;
    private const float FirstEveningHurry = 4;

    // Times are degrees of the day's clock.
    private const float Noon = 180;
    private const float SunLow = 75;
    private const float Dusk = 25;

    // Dark enough for the lamps to light what is around them.
    private static readonly TimeOfDay.LightCapture Sky = new()
    {
        SunColour = new(0.27f, 0.35f, 0.55f), ShadowIntensity = 0.55f,
        AmbientSkyColour = new(0.17f, 0.22f, 0.36f), AmbientColour = new(0.15f, 0.19f, 0.30f), AmbientGroundColour = new(0.10f, 0.10f, 0.15f),
    };

    // The battle at night is red as well, but must not look like the morning.
    private static readonly TimeOfDay.LightCapture RedNight = new()
    {
        SunColour = new(0.56f, 0.36f, 0.42f), ShadowIntensity = 0.65f,
        AmbientSkyColour = new(0.27f, 0.25f, 0.38f), AmbientColour = new(0.25f, 0.21f, 0.30f), AmbientGroundColour = new(0.14f, 0.11f, 0.15f),
    };

    private TimeOfDay.LightCapture _usual;
    private bool _isNight;
    private bool _isEveningShort;

    public required World World;
    public required BaseSegment Lighthouse;

    protected override void OnCreate() => _usual = World.BattleSystem!.DefaultBattleLighting!.Capture;

    protected override void OnFrame()
    {
        HurryFirstEvening();
        var battles = World.BattleSystem!;
        if (battles.CountBattlesWithNoResult() == 0)
        {
            // The sky keeps its colour while it fades.
            SetNight(false);
            return;
        }
        var isLast = battles.GetBattleInstance(Lighthouse) is { } battle && !BattleSystem.IsResult(battle.Result)
            && battle.Level + 1 == Lighthouse.BattleConfiguration!.Waves.Length;
        battles.DefaultBattleLighting!.Capture = isLast ? Sky : GetUsual();
        SetNight(isLast);
    }

    protected override void OnDisable()
    {
        SetNight(false);
        SetEveningShort(false);
    }

    /// <summary>From the order to raise the first beacon until it is night, the evening passes quickly.</summary>
    private void HurryFirstEvening()
    {
        if (World.TimeOfDay is not { Time: > Noon and < Noon + SunLow + Dusk })
            SetEveningShort(false);
        else if (!_isEveningShort && World is { BaseSegmentSystem.ActiveSegmentCount: 0, Squad.Leader.Task: EBaseActivator.TaskRepair })
            SetEveningShort(true);
    }

    private void SetEveningShort(bool isShort)
    {
        if (isShort == _isEveningShort)
            return;
        _isEveningShort = isShort;
        World.TimeOfDay?.RegisterRateModifier(FirstEveningHurry, isShort);
    }

    /// <summary>The sky of any other battle, which changes with dusk and dawn.</summary>
    private TimeOfDay.LightCapture GetUsual()
    {
        var night = Scalar.Clamp01((MathF.Abs((World.TimeOfDay?.Time ?? Noon) - Noon) - SunLow) / Dusk);
        return _usual with
        {
            SunColour = Color.Lerp(_usual.SunColour, RedNight.SunColour, night),
            ShadowIntensity = Scalar.Lerp(_usual.ShadowIntensity, RedNight.ShadowIntensity, night),
            AmbientSkyColour = Color.Lerp(_usual.AmbientSkyColour, RedNight.AmbientSkyColour, night),
            AmbientColour = Color.Lerp(_usual.AmbientColour, RedNight.AmbientColour, night),
            AmbientGroundColour = Color.Lerp(_usual.AmbientGroundColour, RedNight.AmbientGroundColour, night),
        };
    }

    private void SetNight(bool isNight)
    {
        if (isNight == _isNight || World.TimeOfDay is not { } day)
            return;
        _isNight = isNight;
        // The limit comes first, because a clock that already runs fast would go on into the day.
        day.RegisterTimeLimit(LateNight, isNight);
        day.RegisterRateModifier(Hurry, isNight);
    }
}
