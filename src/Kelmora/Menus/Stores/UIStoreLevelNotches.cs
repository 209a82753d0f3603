/*
 * Keeps a row of images in step with the tiers of a card's item, and animates the one that changed
 * last. In each frame, Place creates, updates or removes notches with the sprites from GetSprite,
 * and a changed notch goes into _lastUpgrade. Wobble then derives scale and glow from the time
 * since that event. OnEnable resets the event, so that filling the row is not taken for an
 * upgrade.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Menus;

/// <summary>Shows a notch for each tier of a card's item. A new notch wobbles and glows.</summary>
public sealed class UIStoreLevelNotches : Component
{
    private const int RowLength = 10;
    private const float Quiet = 0.1f;
    private const float WobbleSpeed = 15;
    private const float WobbleSize = 0.3f;
    private const float WobbleDuration = 0.6f;

    public UIStoreItem? ItemUI;
    public Image? NotchTemplate;
    public Sprite? Sprite_Purchased;

    /// <summary>The sprite for tiers 11 to 20, whose notches cover the first ten, and for every second ten after them.</summary>
    public Sprite? Sprite_Purchased2;

    public Sprite? Sprite_Available;
    public Sprite? Sprite_Locked;
    public Image? GlowImg;

    private readonly List<Image> _notches = [];
    private TimedEvent<int> _lastUpgrade;

    protected override void OnCreate()
    {
        ItemUI ??= GetAbove<UIStoreItem>();
        if (NotchTemplate is not null && !NotchTemplate.GetIsPrefab())
            NotchTemplate.SceneObject.Active = false;
    }

    protected override void OnEnable() => _lastUpgrade.Set(-1);

    protected override void OnAfterFrame()
    {
        if (NotchTemplate is null || ItemUI is not { Item: { Store: { } store, Item: { } item } } card)
            return;
        var purchased = store.GetPurchase(item).TiersPurchased;
        var limit = GetAbove<IUIStoreContext>()?.GetItemTierLimit(card) ?? int.MaxValue;
        var changed = Place(NotchTemplate, purchased, item.Configuration.MaxTierCount, limit);
        if (changed >= 0 && changed != _lastUpgrade.Value)
        {
            // A time of 1 ends the old animation: the notch returns to scale 1 and the glow goes
            // off before the value moves on.
            Wobble(_lastUpgrade.Value, 1);
            _lastUpgrade.Set(changed);
        }
        Wobble(_lastUpgrade.Value, _lastUpgrade.TimeSinceEvent);
    }

    /// <summary>The sprite of a notch; null for a notch that is not shown.</summary>
    internal Sprite? GetSprite(int notch, int purchased, int limit)
    {
        if (notch >= purchased)
            return notch < limit ? Sprite_Available : Sprite_Locked;
        // With 13 bought, 13 / 10 % 2 is 1, so notches 0 to 2 get the second sprite and 3 to 9 the
        // first. With 23 it is the other way round.
        return Sprite_Purchased2 is not null && purchased / RowLength % 2 == 1 != notch >= purchased % RowLength ? Sprite_Purchased2 : Sprite_Purchased;
    }

    /// <summary>Places the notches. Returns the last one whose look has changed, or -1.</summary>
    private int Place(Image template, int purchased, int tiers, int limit)
    {
        // Tiers bought beyond the maximum still count, but a maximum of 0 shows no notches.
        var count = tiers == 0 ? 0 : Math.Max(tiers, purchased);
        if (Sprite_Purchased2 is not null)
            count = Math.Min(count, RowLength);
        var (placed, changed) = (0, -1);
        for (var i = 0; i < count; i++)
        {
            // A notch without a sprite takes no place, so an index in _notches can differ from the
            // tier.
            if (GetSprite(i, purchased, limit) is not { } sprite)
                continue;
            if (placed == _notches.Count)
            {
                _notches.Add(template.Instantiate(template.Transform.Parent, enable: true));
                // Without the template's sprite, a new notch is sure to differ in the comparison
                // below.
                _notches[placed].Sprite = null;
            }
            if (!ReferenceEquals(_notches[placed].Sprite, sprite))
            {
                _notches[placed].Sprite = sprite;
                // For 0.1 s after OnEnable or an upgrade, new sprites start no wobble.
                if (_lastUpgrade.TimeSinceEvent > Quiet)
                    changed = placed;
            }
            placed++;
        }
        while (_notches.Count > placed)
        {
            _notches[^1].SceneObject.Destroy();
            _notches.RemoveAt(_notches.Count - 1);
        }
        return changed;
    }

    private void Wobble(int notch, float time)
    {
        // As uint, -1 becomes 4294967295, so one comparison rejects it as well as the index of a
        // removed notch.
        if ((uint)notch >= (uint)_notches.Count)
            return;
        // At 0.3 s left is 0.5, so the scale stays within 0.3 * 0.0625, about 0.02, of 1. The
        // wobble is over at 0.6 s, but the glow fades until 1 s.
        var left = Scalar.Clamp01(1 - time / WobbleDuration);
        _notches[notch].Transform.LocalScale = new(time < 1 ? 1 + MathF.Sin(WobbleSpeed * time) * WobbleSize * left * left * left * left : 1);
        if (GlowImg is null)
            return;
        GlowImg.Enabled = time < 1;
        if (time >= 1)
            return;
        GlowImg.Transform.Position = _notches[notch].Transform.Position;
        GlowImg.Color = GlowImg.Color.WithAlpha((1 - time) * (1 - time));
    }
}
