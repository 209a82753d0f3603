using Kelmora.Engine.Interface;
using Kelmora.Menus;

namespace Kelmora.Hud;

/// <summary>What the hero has at hand while he walks. It makes room for the small map.</summary>
public sealed class UISoldierPanel : UIPlayComponent, IUpdatable
{
    private const float ClosedEdge = -100;

    public UIMiniMapMenu? MinimapUI;
    public RectTransform? Contents;

    private Updatables.Reference _updateBinding;

    /// <summary>Opens a panel about the hero.</summary>
    public void ShowTab(UICommandPanel? panel)
    {
        if (panel is not null)
            panel.InitialiseAndShow(World?.Soldier);
    }

    /// <summary>Once, after the map has moved.</summary>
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
