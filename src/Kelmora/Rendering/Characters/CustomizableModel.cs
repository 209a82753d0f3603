using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>A character's figure, dressed by its look.</summary>
[StandIn]
public class CustomizableModel : Component
{
    public Renderer? Renderer;
    public Animator? Animator;
    public CustomizableIds? Ids;

    private AnimatorController? _ownController;
    private bool _hasOverride;

    /// <summary>Moves the figure by another controller, or by its own again.</summary>
    public virtual void SetOverrideController(AnimatorController? controller)
    {
        if (!Animator.IsAlive())
            return;
        if (!_hasOverride)
            (_ownController, _hasOverride) = (Animator.Controller, true);
        Animator.Controller = controller ?? _ownController;
    }

    /// <summary>The same place on the bones of this figure.</summary>
    public virtual CustomizablePart.TransformItem GetMappedTransform(CustomizablePart.TransformItem item) =>
        Find(Transform, item.Name) is { } bone ? item with { ParentBone = bone } : default;

    private static Transform? Find(Transform at, string? name)
    {
        if (at.Name == name)
            return at;
        foreach (var child in at)
            if (Find(child, name) is { } found)
                return found;
        return null;
    }
}
