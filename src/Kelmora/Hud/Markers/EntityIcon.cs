using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>Shows an icon over the entity on the same object; over a building, only while it has power.</summary>
public sealed class EntityIcon : Component
{
    /// <summary>The picture of the icon; null for that of the template.</summary>
    public Sprite? Sprite;

    /// <summary>The name of the icon's template.</summary>
    public string IconType = "Notify";

    private UIEntityIconItem? _instance;
    private bool _isWanted;

    public MonoEntity? Entity { get; private set; }

    protected override void OnEnable() => Bind(Get<MonoEntity>());
    protected override void OnDisable() => Bind(null);

    private void Bind(MonoEntity? entity)
    {
        SetEnabled(false).Forget();
        if (Entity is IEntityStructureState old)
            old.OnStateChanged -= Follow;
        Entity = entity;
        if (entity is not IEntityStructureState structure)
        {
            SetEnabled(entity is not null).Forget();
            return;
        }
        structure.OnStateChanged += Follow;
        SetEnabled(structure.IsPowered).Forget();
    }

    private void Follow(IEntityStructureState structure) => SetEnabled(structure.IsPowered).Forget();

    private async ValueTask SetEnabled(bool enable)
    {
        _isWanted = enable;
        if (!enable && _instance is null)
            return;
        if (Game.Instance?.PlayUIRef is not { } hudReference || await hudReference is not { EntityIcons: { } reference } || await reference is not { } layer)
            return;
        // The icon may no longer be wanted once the interface has loaded.
        if (!_isWanted || !Entity.IsAlive())
            layer.RemoveEntitySprite(ref _instance, Sprite);
        else
            _instance ??= layer.RequireEntitySprite(Entity, IconType, Sprite);
    }
}
