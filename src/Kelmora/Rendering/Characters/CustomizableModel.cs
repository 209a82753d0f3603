using System.Runtime.InteropServices;
using System.Threading.Tasks;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>
/// The figure of a character in his clothes. Parts that he wears come before the default parts. Each part can exclude later ones,
/// or hide what lies below it. All parts are combined into one mesh.
/// </summary>
public partial class CustomizableModel : Component
{
    private const int WornPriority = 100;
    private const int HashFactor = 51;
    private const string DefaultChannel = "Default";

    public SkinnedMeshRenderer? Renderer;
    public Animator? Animator;
    public CustomizableIds? Ids;

    /// <summary>The parts that are shown wherever nothing else is worn.</summary>
    public CustomizableItem? DefaultParts;

    private int _rebuildHold;
    private SkinnedMeshCombiner.BakedMesh? _bakedMesh;
    private Transform?[] _bakedBones = [];
    private readonly List<Binding> _bindings = [];
    private readonly Dictionary<string, Color32> _colorOverrides = [];
    private int _itemHash = -1;
    private AnimatorController? _initialController;

    /// <summary>Replaces everything that is worn by these items.</summary>
    public virtual void SetItems(IReadOnlyList<CustomizableItem?> activeItems)
    {
        _bindings.Clear();
        for (var i = 0; i < activeItems.Count; i++)
            RegisterItem(activeItems[i], WornPriority, true);
    }

    public void RegisterItem(CustomizableItem? item, int priority, bool enable)
    {
        if (item is null)
            return;
        foreach (var part in item.Parts)
            RegisterPart(part, priority + item.Priority, enable);
    }

    public void RegisterPart(CustomizablePart? part, int priority, bool enable)
    {
        if (part is null)
            return;
        if (part.Mesh is { } mesh && mesh.GetObjectNoLoad() is null)
            mesh.ResolveObject(_ =>
            {
                if (this.IsAlive())
                    NotifyPartsLoaded();
            });
        _bindings.SortedAddRemove(new(priority, part), enable, PriorityComparer.Default, PriorityComparer.Default);
    }

    /// <summary>
    /// Sets the colour of each channel, as an index into the palette. A missing or invalid index stands for the first colour.
    /// </summary>
    public virtual void SetColors(IReadOnlyList<int> activeColors)
    {
        if (Ids is not { Colors.Length: > 0 } ids)
            return;
        for (var i = 0; i < ids.ColorChannels.Length; i++)
        {
            var color = i < activeColors.Count ? activeColors[i] : 0;
            SetColorOverride(ids.ColorChannels[i], ids.Colors[(uint)color < (uint)ids.Colors.Length ? color : 0].Color);
        }
    }

    public void SetColorOverride(string channel, Color32 color) => _colorOverrides[channel] = color;

    public Color32 GetColorOveride(CustomizablePart part)
    {
        if (!string.IsNullOrEmpty(part.ColorChannel) && _colorOverrides.TryGetValue(part.ColorChannel, out var color))
            return color;
        return _colorOverrides.TryGetValue(DefaultChannel, out color) ? color : Color32.White;
    }

    public static int GetHash(Color32 color) => color.A << 24 | color.R << 16 | color.G << 8 | color.B;

    /// <summary>Remembers the revision of a look. False when the model shows that revision already.</summary>
    public bool SetHash(int revision)
    {
        if (_itemHash == revision)
            return false;
        _itemHash = revision;
        return true;
    }

    /// <summary>Animates the figure with another controller; null for its own.</summary>
    public void SetOverrideController(AnimatorController? controller)
    {
        if (!Animator.IsAlive())
            return;
        _initialController ??= Animator.Controller;
        Animator.Controller = controller ?? _initialController;
    }

    /// <summary>Holds the building of the mesh back while several changes are made.</summary>
    public void RegisterRebuildHold(bool enable) => _rebuildHold += enable ? 1 : -1;

    public void NotifyPartsLoaded() => RebuildMesh();

    /// <summary>The bone of this figure that matches a bone of a part's skeleton.</summary>
    public Transform? GetMappedBone(Transform? bone)
    {
        if (bone is null)
            return null;
        if (_bakedMesh is null)
            return FindBelow(Renderer.IsAlive() && Renderer.RootBone is { } root ? root : Transform, bone.Name);
        var index = Array.IndexOf(_bakedMesh.SourceBones, bone);
        // Parts with skeletons of their own are matched by the names of their bones.
        if (index < 0)
            index = Array.FindIndex(_bakedMesh.SourceBones, source => source.Name == bone.Name);
        return index < 0 ? null : _bakedBones[index];
    }

    public CustomizablePart.TransformItem GetMappedTransform(CustomizablePart.TransformItem item) => item with { ParentBone = GetMappedBone(item.ParentBone) };

    /// <summary>Writes an empty look, or skips one when reading.</summary>
    public void Serialize(JBScope serializer) => new PlayerCustomizations { Ids = Ids }.Serialize(serializer);

    protected override void OnCreate() => _ = Begin();

    private async Task Begin()
    {
        foreach (var part in DefaultParts?.Parts ?? [])
            await part.Require();
        if (this.IsAlive())
            RebuildMesh();
    }

    /// <summary>Builds the mesh from the parts that are worn.</summary>
    public void RebuildMesh()
    {
        if (_rebuildHold > 0 || !Renderer.IsAlive())
            return;
        var parts = new List<CustomizablePart>();
        EnumerateActiveParts(parts);
        parts.RemoveAll(static part => part.Mesh?.GetObjectNoLoad() is null);
        // Parts with the same place keep the order of their priority.
        for (var i = 1; i < parts.Count; i++)
            for (var j = i; j > 0 && PartsOrder.Default.Compare(parts[j - 1], parts[j]) > 0; j--)
                (parts[j - 1], parts[j]) = (parts[j], parts[j - 1]);
        if (parts.Count == 0)
            return;
        var sources = new List<SkinnedMeshRenderer>(parts.Count);
        foreach (var part in parts)
        {
            _ = part.Require();
            sources.Add(part.MeshInstance!);
        }

        var colors = 0;
        foreach (var (_, color) in _colorOverrides)
            colors = unchecked(colors * HashFactor + GetHash(color));
        var isNew = SkinnedMeshCombiner.GetBakedMesh(sources, colors) is null;
        _bakedMesh = SkinnedMeshCombiner.Generate(sources, Renderer, new(colors, new MaskedTriangles(parts).Add));
        _bakedBones = _bakedMesh.Bones;
        if (isNew)
            Tint(_bakedMesh, parts);
    }

    /// <summary>Multiplies the colours of the parts by those of their channels.</summary>
    private void Tint(SkinnedMeshCombiner.BakedMesh baked, List<CustomizablePart> parts)
    {
        var painted = new List<Color32>();
        baked.Mesh.GetColors(painted);
        var colors = CollectionsMarshal.AsSpan(painted);
        foreach (var (part, start, count) in baked.MeshItems)
            if (count > 0 && GetColorOveride(parts[part]) is var tint && tint != Color32.White)
                foreach (ref var color in colors.Slice(start, count))
                    color = (Color)color * (Color)tint;
        baked.Mesh.SetColors(colors);
    }

    private static Transform? FindBelow(Transform at, string name)
    {
        if (at.Name == name)
            return at;
        foreach (var child in at)
            if (FindBelow(child, name) is { } found)
                return found;
        return null;
    }
}
