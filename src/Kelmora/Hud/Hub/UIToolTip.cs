using Kelmora.Engine.Interface;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>A card that says what the thing under the pointer is.</summary>
[StandIn]
public class UIToolTip : UIPlayComponent
{
    public object? Item { get; private set; }

    /// <summary>Says itself what it is.</summary>
    public interface IToolTipTarget
    {
        ToolTipData GetToolTipData();
    }

    public readonly record struct ToolTipData(
        string? Name, string? Description = null, Sprite? Icon = null, ResourceSet Cost = default, ResourceSet Supply = default);

    public void ShowFor(object? item, Transform? area) => Item = item;
}
