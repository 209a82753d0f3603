using Kelmora.Bases;
using Kelmora.Hud;

namespace Kelmora.Content.Places;

/// <summary>
/// Gives a view of a base more room while a wave lasts. It stays near while the player buys or fuses something.
/// </summary>
internal sealed class WaveView : Component
{
    public required BaseSegment Segment { get; init; }
    public required BaseSegmentStage Stage { get; init; }
    public required ViewablePolygon Near { get; init; }
    public required ViewablePolygon[] ByWave { get; init; }

    protected override void OnFrame() => Stage.SetActiveCamera(FindWave() is { } wave && wave < ByWave.Length ? ByWave[wave] : Near);

    private int? FindWave() => Segment.IsInBattle && UIPlay.Instance?.CommandUI?.GetObjectNoLoad() is not { ActiveDialog: not null }
        ? Segment.World?.BattleSystem?.GetBattleInstance(Segment)?.Level : null;
}
