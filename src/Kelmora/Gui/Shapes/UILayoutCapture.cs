using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// Stores named layouts of some parts of a page, and moves the parts from one layout to another. To create a layout,
/// place the parts and call <see cref="Add"/>.
/// </summary>
public partial class UILayoutCapture : Component
{
    public List<TransformItem> Items = [];

    [Authored] private List<LayoutCapture> _captures = [];

    /// <summary>Which values of a part are changed by a layout.</summary>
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

    /// <summary>Stores the present layout of the parts under a name.</summary>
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

    /// <summary>Moves the parts towards a layout by a share of the way; 1 brings them there.</summary>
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

    /// <summary>How far the parts are from a layout: the sum of the differences of their values.</summary>
    public float GetVariance(LayoutCapture? capture, ControlMask masterMask = ControlMask.All)
    {
        var sum = 0f;
        for (var i = 0; i < Items.Count && i < capture?.Cache.Count; i++)
            if (Items[i].Transform.IsAlive())
                sum += capture.Cache[i].DistanceTo(new LayoutCache(Items[i].Transform!, Items[i].Group), Items[i].Mask & masterMask);
        return sum;
    }

    /// <summary>A part whose layout is stored and changed.</summary>
    public record struct TransformItem(RectTransform? Transform, CanvasGroup? Group = null, ControlMask Mask = ControlMask.Default);

    /// <summary>A stored layout: the values of each part, in the order of the parts.</summary>
    public sealed class LayoutCapture
    {
        public string Name = "";
        public List<LayoutCache> Cache = [];
    }
}
