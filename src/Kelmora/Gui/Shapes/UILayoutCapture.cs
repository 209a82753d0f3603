using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// Named arrangements of some parts of a page, and the way from one to another. Author them by placing the parts and calling
/// <see cref="Add"/>; a page moves on by <see cref="Apply(string, float)"/>.
/// </summary>
public partial class UILayoutCapture : Component
{
    public List<TransformItem> Items = [];

    [Authored] private List<LayoutCapture> _captures = [];

    /// <summary>What of a part an arrangement has a say in.</summary>
    [Flags]
    public enum ControlMask
    {
        AnchorMinX = 1,
        AnchorMinY = 2,
        AnchorMaxX = 4,
        AnchorMaxY = 8,
        Anchors = 15,
        OffsetMinX = 16,
        OffsetMinY = 32,
        OffsetMaxX = 64,
        OffsetMaxY = 128,
        Offsets = 240,
        PivotX = 256,
        PivotY = 512,
        Pivot = 768,
        Enabled = 4096,
        Alpha = 8192,
        Default = 255,
        All = -1,
    }

    /// <summary>Takes in the parts as they stand now, under a name.</summary>
    public LayoutCapture Add(string name)
    {
        var capture = new LayoutCapture { Name = name };
        Capture(capture);
        _captures.Add(capture);
        return capture;
    }

    public LayoutCapture? GetLayout(string name)
    {
        foreach (var capture in _captures)
            if (capture.Name == name)
                return capture;
        return null;
    }

    public void Capture(LayoutCapture capture)
    {
        capture.Cache.Clear();
        foreach (var item in Items)
            capture.Cache.Add(item.Transform.IsAlive() ? new LayoutCache(item.Transform, item.Group) : default);
    }

    public bool IsCaptureValid(LayoutCapture? capture) => capture is not null && capture.Cache.Count == Items.Count;

    /// <summary>Moves the parts a share of the way to an arrangement; 1 brings them there.</summary>
    public void Apply(string name, float lerp) => Apply(GetLayout(name), lerp, ControlMask.All);

    public void Apply(LayoutCapture? capture, float lerp, ControlMask masterMask = ControlMask.All)
    {
        for (var i = 0; i < Items.Count && i < capture?.Cache.Count; i++)
        {
            var item = Items[i];
            if (item.Transform.IsAlive())
                capture.Cache[i].Apply(item.Transform, item.Group, lerp, item.Mask & masterMask);
            else
                Log.Error($"Null item in {this}");
        }
    }

    /// <summary>How far the parts are from an arrangement.</summary>
    public float GetVariance(LayoutCapture? capture, ControlMask masterMask = ControlMask.All)
    {
        var sum = 0f;
        for (var i = 0; i < Items.Count && i < capture?.Cache.Count; i++)
            if (Items[i].Transform.IsAlive())
                sum += capture.Cache[i].DistanceTo(new LayoutCache(Items[i].Transform!, Items[i].Group), Items[i].Mask & masterMask);
        return sum;
    }

    /// <summary>A part that is arranged.</summary>
    public record struct TransformItem(RectTransform? Transform, CanvasGroup? Group = null, ControlMask Mask = ControlMask.Default);

    /// <summary>An arrangement: how each part lies, in the order of the parts.</summary>
    public sealed class LayoutCapture
    {
        public string Name = "";
        public List<LayoutCache> Cache = [];
    }
}
