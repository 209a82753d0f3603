namespace Kelmora.Missions;

/// <summary>Hides its object as soon as one of several things is activated, such as what lay before a charge that went off.</summary>
public sealed class ActivatableDepenendents : Component, IActivatableListener
{
    public ActivatableEntity[] Activatables = [];

    public bool GetIsActive() => !Array.Exists(Activatables, static thing => thing.IsActivated);

    void IActivatableListener.NotifyActivated(IActivatable activatable) { }
    void IActivatableListener.NotifyActivatedChanged(IActivatable activatable, bool activated) => SceneObject.Active = GetIsActive();

    protected override void OnCreate()
    {
        foreach (var thing in Activatables)
            thing.RegisterListener(this, true);
    }
}
