/*
 * Holds a unit's visual parts, switches their renderers together and passes weapon binding on to
 * the weapon with the clothes model.
 */
using System.Threading.Tasks;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;

namespace Kelmora.Units;

/// <summary>The visible figure of a unit: its animator, renderers and clothes.</summary>
public sealed class AnimatorModel : Component
{
    public Animator? Animator;
    public Transform? RightHand;

    /// <summary>Renderers that are shown and hidden together.</summary>
    public Renderer[] Renderers = [];

    public CustomizableModel? Model;

    /// <summary>
    /// Zero until the first SetVisible call, then 1 for shown or -1 for hidden; thus the first call
    /// reaches the renderers with either value, and repeats return early.
    /// </summary>
    private int _visible;

    public CustomizableIds? Ids => Model.IsAlive() ? Model.Ids : null;

    public void SetVisible(bool enable)
    {
        var visible = enable ? 1 : -1;
        if (_visible == visible)
            return;
        _visible = visible;
        foreach (var renderer in Renderers)
            if (renderer.IsAlive())
                renderer.Enabled = enable;
        if (Model.IsAlive() && Model.Renderer.IsAlive())
            Model.Renderer.Enabled = enable;
    }

    /// <summary>
    /// Without a weapon, the result is an already completed null.
    /// </summary>
    public ValueTask<ModelBoundWeapon?> BindWeapon(World? world, EI_Weapon? weapon) =>
        weapon is null ? default : weapon.BindWeapon(world, Model);
}
