/*
 * Builds the 3D model for the reveal page and plays its entrance. InitialiseAndShow clears the
 * previous model, then hands a component to ShowModel, which keeps a prepared copy in _instance.
 * From then on OnAfterFrame scales and turns that copy and opens both panels, while LetShoot,
 * called from OnFrame, makes a turret fire. They all work from TimeSinceActivation, so activating
 * the page again restarts the sequence.
 */
using Kelmora.Bases;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Hud;

// Shows the model of the new item, and moves it and the panels into place.
public sealed partial class UIItemReveal
{
    private const float ShotInterval = 2.5f;
    private const float ZoomDuration = 0.5f;
    private const float HalfWidth = 500;

    private PropertySet? _properties;
    private Component? _instance;

    /// <summary>
    /// Returns a copy of a shoot effect for the turret on this page, because the effects of the world can't be used here.
    /// </summary>
    public ShootEffect RequireShootEffect(ShootEffect effect)
    {
        if (!effect.GetIsPrefab())
            return effect;
        // One copy per prefab is kept and outlives ClearModel, so a later turret with the same
        // effect reuses it; a destroyed copy is replaced.
        if (_shootEffectInstances.TryGetValue(effect, out var own) && own.IsAlive())
            return own;
        own = Template.Instantiate(effect, Game.Instance?.SceneObject);
        if (Game.Instance?.Play?.World is { } world)
            own.Initialise(world);
        own.SceneObject.SetLayer(SceneObject.Layer, forceChildren: true);
        return _shootEffectInstances[effect] = own;
    }

    protected override bool UpdateAnimation(bool activated, float time)
    {
        if (!activated)
            return base.UpdateAnimation(false, time);
        AnimateZoomIn(time, ClockDT, Contents ?? rectTransform, Get<CanvasGroup>(), ZoomDuration);
        // The zoom takes half a second, but the result stays false for a full second, as long as
        // LetShoot holds its fire.
        return time > 1;
    }

    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        var time = TimeSinceActivation;
        if (_instance.IsAlive())
        {
            // Grows from 0 within 0.6 s of activation; once the page closes, shrinks to half size
            // within 0.15 s.
            var size = IsActive ? Easing.BubbleEase2(0, 1, 0.5f, 3, Scalar.Clamp01(time / 0.6f), 0.6f)
                : Easing.PowerIn(1, 0.5f, 2, Scalar.Clamp01(TimeSinceDeactivation / 0.15f));
            _instance.Transform.LocalScale = new(size * ((_instance as ETurret)?.Type?.DisplayScale ?? 1));
            _instance.Transform.LocalRotation = Turn.Euler(0, Easing.PowerOut(180, 0, 6, Scalar.Clamp01(time / 2.5f)), 0);
        }
        OpenPanel(RT_NamePanel, time - 0.3f);
        OpenPanel(RT_StatsPanel, time - 0.8f);
    }

    private static void OpenPanel(RectTransform? panel, float time)
    {
        if (panel is null)
            return;
        // Negative times clamp to 0 and keep the panel inactive. The name panel, delayed by 0.3 s,
        // is fully open at 1 s; at open = 0.5 its edges are at -250 and 250.
        var open = Easing.PowerInOut(0, 1, 4, Scalar.Clamp01(time / 0.7f));
        panel.SceneObject.Active = open > 0;
        panel.SetOffsets(panel.OffsetMin with { X = -HalfWidth * open }, panel.OffsetMax with { X = HalfWidth * open });
    }

    private void ShowModel(Component item)
    {
        if (Pivot is null)
            return;
        // Created disabled, so that SetUp and the look are applied before the copy becomes active.
        _instance = item.Instantiate(Pivot, enable: false, inheritLayer: true);
        _instance.Transform.ZeroLocal();
        // Zero size hides the model until OnAfterFrame gives it its first scale.
        _instance.Transform.LocalScale = default;
        if (_instance is ETurret turret)
            SetUp(turret, (ETurret)item);
        PreviewLook.Apply(_instance.SceneObject, _properties ??= PreviewLook.Make());
        _instance.SceneObject.Active = true;
        // The model's animations use real time, because the game nearly stands still meanwhile.
        if (_instance is not ETurret { AnimHelper: { } helper } || !helper.Require())
            return;
        using var players = new StaticList<ClipPlayer>();
        _instance.SceneObject.GetBelow(players.Items);
        foreach (var player in players.Items)
            player.IsUnscaled = true;
    }

    private void SetUp(ETurret turret, ETurret source)
    {
        turret.Initialise(source.GetIsPrefab() ? source : source.Template);
        turret.SetSelfLevel(source.SelfLevel);
        turret.ApplyLook(Vector3.UnitZ, 1);
        // The template's effect comes first, because RequireShootEffect copies only prefabs and
        // returns other effects unchanged.
        if ((source.Template as ETurret ?? source).ShootEffect is { } effect)
            turret.ShootEffect = RequireShootEffect(effect);
        turret.DrillModel?.SceneObject.Active = false;
    }

    private void LetShoot()
    {
        var time = TimeSinceActivation;
        if (!IsActive || time < 1 || _instance is not ETurret { AnimHelper: { } helper } || !helper.IsAlive())
            return;
        helper.SetTrackingState(true);
        // Fires in the frame that crosses a multiple of 2.5 s: from 2.49 to 2.51 the floor goes
        // from 0 to 1.
        if (MathF.Floor((time - ClockDT) / ShotInterval) != MathF.Floor(time / ShotInterval))
            helper.TriggerShoot();
    }

    private void ClearModel()
    {
        if (_instance.IsAlive())
            _instance.SceneObject.Destroy();
        // Without an instance, OnAfterFrame and LetShoot skip the model, as for items that aren't
        // components.
        _instance = null;
    }
}
