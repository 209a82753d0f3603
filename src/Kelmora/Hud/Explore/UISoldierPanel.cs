using Kelmora.Engine.Interface;
using Kelmora.Menus;

namespace Kelmora.Hud;

/// <summary>The hero's weapons and abilities while he walks. The panel makes room for the small map.</summary>
public sealed class UISoldierPanel : UIPlayComponent, IUpdatable
{
    private const float ClosedEdge = -100;

    public UIMiniMapMenu? MinimapUI;
    public RectTransform? Contents;

    private Updatables.Reference _updateBinding;

    /// <summary>Opens a panel for the hero.</summary>
    public void ShowTab(UICommandPanel? panel)
    {
        if (panel is not null)
            panel.InitialiseAndShow(World?.Soldier);
    }

    /// <summary>Moves the edge of the panel once, after the map has opened or closed.</summary>
    void IUpdatable.OnUpdate()
    {
        _updateBinding.Dispose();
        if (Contents is null || !MinimapUI.IsAlive())
            return;
        var edge = MinimapUI.IsOpen ? MinimapUI.SceneObject.Rect().OffsetMin.X : ClosedEdge;
        Contents.OffsetMax = Contents.OffsetMax with { X = edge };
    }

    protected override void OnCreate()
    {
        if (MinimapUI is not null)
            MinimapUI.OnNavigate += Follow;
    }

    protected override void OnDestroy()
    {
        if (MinimapUI is not null)
            MinimapUI.OnNavigate -= Follow;
        _updateBinding.Dispose();
    }

    private void Follow(bool isOpen)
    {
        if (!_updateBinding.IsValid && Play is { } play)
            _updateBinding = play.OnLateUpdate.Register(0, this);
    }
}
