/*
 * Fades one graphic towards the alpha it was built with while the manager has an active page, and
 * towards 0 otherwise. Navigation only wakes the object; OnAfterFrame reads Manager.Active itself
 * and moves the alpha a step each frame.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>Darkens the screen while a manager has a page open.</summary>
public sealed class UIGUIDim : Component
{
    private const float Speed = 2;

    public Image Graphic = null!;
    public GUIManager Manager = null!;

    private float _dimA;

    protected override void OnCreate()
    {
        Manager.OnNavigation += Follow;
        // Read before the alpha is set to 0 below, since this is the level that later fades aim
        // for.
        _dimA = Graphic.Color.A;
        if (Manager.Active is not null)
            return;
        Graphic.SetAlpha(0);
        Graphic.Color = Graphic.Color.SetA(0);
        SceneObject.Active = false;
    }

    protected override void OnAfterFrame() =>
        Show(Scalar.MoveTowards(Graphic.Color.A, Manager.Active is null ? 0 : _dimA, Speed * Clock.FrameTime));

    protected override void OnDestroy()
    {
        if (Manager.IsAlive())
            Manager.OnNavigation -= Follow;
    }

    private void Follow(UIPage? oldPage, UIPage? newPage)
    {
        // Closing needs nothing here, because OnAfterFrame then fades towards 0 by itself.
        if (newPage is not null)
            SceneObject.Active = true;
    }

    private void Show(float alpha)
    {
        // SetAlpha doesn't change the colour of a graphic that it switches off.
        Graphic.Color = Graphic.Color.SetA(alpha);
        Graphic.SetAlpha(alpha);
    }
}
