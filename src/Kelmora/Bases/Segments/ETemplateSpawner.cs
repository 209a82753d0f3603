namespace Kelmora.Bases;

/// <summary>Creates a building that comes with a base, the first time the base is lit.</summary>
public class ETemplateSpawner : MonoEntity
{
    public EBuilding? BuildingTemplate;

    private BaseSegment? _followed;
    private bool _isTriggered;

    public override void SetContainer(IEntityContainer? container)
    {
        if (_followed is not null)
            _followed.OnModeChanged -= Segment_StateChanged;
        base.SetContainer(container);
        _followed = Segment;
        if (_followed is not null)
            _followed.OnModeChanged += Segment_StateChanged;
    }

    public void Segment_StateChanged(BaseSegment segment, BaseSegment.Modes old, BaseSegment.Modes mode)
    {
        if (_isTriggered || BuildingTemplate is null || Container is null || mode != BaseSegment.Modes.Activated || old == mode)
            return;
        _isTriggered = true;
        MonoEntityExt.Create(BuildingTemplate, Container, Transform);
    }

    protected override void OnDestroy()
    {
        if (_followed is not null)
            _followed.OnModeChanged -= Segment_StateChanged;
    }
}
