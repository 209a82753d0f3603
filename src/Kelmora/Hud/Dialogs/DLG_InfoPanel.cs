using System.Globalization;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Menus;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>A box that describes an item for a few seconds.</summary>
public class DLG_InfoPanel : DLG_MessageIcon
{
    private const string Unknown = "Unknown";

    // Seconds to notice the box, and to read each letter.
    private const float TimeToLook = 1;
    private const float TimeToReadLetter = 0.05f;

    public bool UseDim = true;
    public float AutoHideDuration = 3;

    private float _timeToRead;

    public object? Item { get; private set; }

    public override bool IsDimmed => UseDim && base.IsDimmed;

    /// <param name="nameFormat">A format with a place for the name; null for the name alone.</param>
    public virtual void InitialiseAndShow(object? item, string? nameFormat)
    {
        Item = item;
        var (name, description, icon) = Describe(item);
        InitialiseAndShow(FormatString(nameFormat, name), description, icon);
    }

    public override void InitialiseAndShow(string title, string message, Sprite? icon)
    {
        base.InitialiseAndShow(title, message, icon);
        _timeToRead = TimeToLook + TimeToReadLetter * (title.Length + message.Length);
    }

    public static string FormatString(string? nameFormat, string name) =>
        nameFormat is null ? name : string.Format(CultureInfo.InvariantCulture, nameFormat, name);

    /// <summary>A box without a dim background doesn't stop Escape, which then goes to the page below.</summary>
    public override bool SendBack() => UseDim && base.SendBack();

    /// <summary>A click closes a box without a dim background, so that it no longer covers the view.</summary>
    public override void OnPointerClick(PointerEvent pointer)
    {
        base.OnPointerClick(pointer);
        if (!UseDim)
            Hide();
    }

    protected override void OnAfterFrame()
    {
        if (IsActive && TimeSinceActivation > MathF.Max(AutoHideDuration, _timeToRead))
        {
            UIPlay.Instance?.PlayDispatcher?.NotifyBoxClosed(UseDim ? Manager?.DimPanel : this);
            Hide();
        }
        base.OnAfterFrame();
    }

    private (string Name, string Description, Sprite? Icon) Describe(object? item) => item switch
    {
        EntityType type => (type.Name, (type as BuildingType)?.Description ?? "", type.Icon),
        ResourceSet { Currency: { } currency } => Describe(currency),
        ResourceItemBase { Currency: { } currency } => Describe(currency),
        StoreItem sold when sold.GetTier(0) is var tier => (
            UIStoreItem.ModifyString(tier.Modification, tier.Name ?? sold.Name),
            UIStoreItem.ModifyString(tier.Modification, tier.Description ?? ""), tier.Icon),
        _ => (Unknown, Unknown, defaultSprite),
    };

    private static (string, string, Sprite?) Describe(Currency currency) => (currency.Name, currency.Display.Description, currency.Normal.Icon);
}
