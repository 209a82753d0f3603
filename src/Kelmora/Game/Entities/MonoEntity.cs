using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora;

/// <summary>
/// Anything that lives in the world: it has a place, a container that brings it into the world, and a name to
/// be saved under.
/// </summary>
/// <remarks>
/// When you derive from it: <see cref="World"/> and <see cref="Segment"/> are known from <see cref="RegisterSelf"/> on,
/// not in OnCreate; there, register with others after the base when it is enabled and before it when not. An entity that
/// is to be saved needs a <see cref="FileId"/> that never changes, or its record is left out. End one with
/// <see cref="DestroySelf"/>: destroying its object alone leaves it in its container and in the selection.
/// </remarks>
public partial class MonoEntity : Component, IWorldItem, IEntityPosition, IFileId, IPlayItem
{
    /// <summary>Stable; given by the scene or the template, never by the game.</summary>
    public string? FileId;

    /// <summary>Handed to the selection's look.</summary>
    [NotAuthored] public int SlotId;

    /// <summary>Told of the entity, the container it left and the one it came to.</summary>
    public event Action<MonoEntity, IEntityContainer?, IEntityContainer?>? OnContained;

    string? IFileId.FileId => FileId;

    public IEntityContainer? Container { get; private set; }

    public World? World { get; private set; }

    /// <summary>The base it stands in while it is registered.</summary>
    public BaseSegment? Segment { get; private set; }

    /// <summary>Whether its container knows it, and so the world.</summary>
    public bool IsRegistered { get; private set; }

    /// <summary>What it was copied from; none for what a scene brought along.</summary>
    public MonoEntity? Template { get; private set; }

    public Play? Play => World?.Play;

    public Vector3 Position => Transform.Position;

    /// <summary>How far above its place one aims at it.</summary>
    public virtual float AimHeight => 0.5f;

    /// <summary>The name of its kind, else of its object.</summary>
    public override string Name
    {
        get => this is IEntityTyped { Type: { } type } ? type.Name : base.Name;
        set => base.Name = value;
    }

    /// <summary>Called once, right after copying.</summary>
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

    /// <summary>Its container hears of it after it knows its base, and of its leaving before it forgets.</summary>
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

    /// <summary>The nearest container of a kind, going up.</summary>
    public T? GetParentContainer<T>() where T : class
    {
        for (var container = Container; container is not null; container = container.Container)
            if (container is T found)
                return found;
        return null;
    }

    public virtual void NotifySelected(bool selected) => SetHighlight(selected ? Selected : NoHighlight);

    /// <summary>Leaves the selection, the container and the scene.</summary>
    public virtual void DestroySelf()
    {
        if (IsRegistered)
            World?.Selection?.RemoveItem(this);
        SetContainer(null);
        SceneObject.Destroy();
    }

    /// <summary>How many ticks of a clock of so many a second lie between two times in seconds.</summary>
    public static int GetRateTicks(double time0, double time1, double rate, double phase) =>
        SystemBase.GetRateTicks(time0, time1, rate, phase);
}
