using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora;

/// <summary>
/// Anything that lives in the world. An entity has a position, a container that registers it with the
/// world, and an id for the save.
/// </summary>
/// <remarks>
/// For derived classes: <see cref="World"/> and <see cref="Segment"/> are set from <see cref="RegisterSelf"/> on, not
/// in OnCreate. When you override that method, register with others after the call of the base method, and deregister
/// before it. An entity is saved only with a <see cref="FileId"/>, which must never change. Remove an entity with
/// <see cref="DestroySelf"/>; if only its object is destroyed, it stays in its container and in the selection.
/// </remarks>
public partial class MonoEntity : Component, IWorldItem, IEntityPosition, IFileId, IPlayItem
{
    /// <summary>The id of the entity in saves. It is set by the scene or the template, and never changes.</summary>
    public string? FileId;

    /// <summary>A number that is passed to the shader of the selection mark.</summary>
    [NotAuthored] public int SlotId;

    /// <summary>
    /// Raised when the entity has changed its container. The arguments are the entity, the old and the new container.
    /// </summary>
    public event Action<MonoEntity, IEntityContainer?, IEntityContainer?>? OnContained;

    string? IFileId.FileId => FileId;

    public IEntityContainer? Container { get; private set; }

    public World? World { get; private set; }

    /// <summary>The base in which the entity is; null while it isn't registered, or outside all bases.</summary>
    public BaseSegment? Segment { get; private set; }

    /// <summary>Whether the entity is registered with its container, and so with the world.</summary>
    public bool IsRegistered { get; private set; }

    /// <summary>The template from which the entity was copied; null for an entity that came with a scene.</summary>
    public MonoEntity? Template { get; private set; }

    public Play? Play => World?.Play;

    public Vector3 Position => Transform.Position;

    /// <summary>The height above the entity's position at which others aim, in world units.</summary>
    public virtual float AimHeight => 0.5f;

    /// <summary>The name of the entity's type, or of its object when it has no type.</summary>
    public override string Name
    {
        get => this is IEntityTyped { Type: { } type } ? type.Name : base.Name;
        set => base.Name = value;
    }

    /// <summary>Called once, before the entity gets its container.</summary>
    public virtual void Initialise(MonoEntity? template) => Template = template;

    public virtual void SetContainer(IEntityContainer? container)
    {
        if (ReferenceEquals(container, Container))
            return;
        var previous = Container;
        if (IsRegistered)
            RegisterSelf(false);
        Container = container;
        World = container?.World;
        if (!IsRegistered && container is { IsRegistered: true })
            RegisterSelf(true);
        OnContained?.Invoke(this, previous, container);
    }

    public void RegisterToWorld(bool enable) => RegisterSelf(enable);

    /// <summary>
    /// Registers the entity with its container, or removes it. <see cref="Segment"/> is set before the container is
    /// notified, and cleared after the removal.
    /// </summary>
    public virtual void RegisterSelf(bool enable)
    {
        if (enable)
        {
            IsRegistered = true;
            Segment = (Container as IEntityContainerSegmented)?.Segment;
            Container?.RegisterEntity(this, true);
            return;
        }
        Container?.RegisterEntity(this, false);
        Segment = null;
        IsRegistered = false;
    }

    /// <summary>The nearest container of type <typeparamref name="T"/> above the entity, or null.</summary>
    public T? GetParentContainer<T>() where T : class
    {
        for (var container = Container; container is not null; container = container.Container)
            if (container is T found)
                return found;
        return null;
    }

    public virtual void NotifySelected(bool selected) => SetHighlight(selected ? Selected : NoHighlight);

    /// <summary>Removes the entity from the selection, its container and the scene.</summary>
    public virtual void DestroySelf()
    {
        if (IsRegistered)
            World?.Selection?.RemoveItem(this);
        SetContainer(null);
        SceneObject.Destroy();
    }

    /// <summary>
    /// The number of ticks between two times in seconds, of a clock with <paramref name="rate"/> ticks per second.
    /// </summary>
    public static int GetRateTicks(double time0, double time1, double rate, double phase) =>
        SystemBase.GetRateTicks(time0, time1, rate, phase);
}
