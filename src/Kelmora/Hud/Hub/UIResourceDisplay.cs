using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>
/// An amount of money with its icon: what the player has, or a price or reward. The colour tells whether he can pay. Panels call
/// <see cref="ConfigureAsStatic(ResourceSet, Types)"/> in each frame, which is quick while the amount stays the same.
/// </summary>
public class UIResourceDisplay : UIPlayComponent
{
    private const float Half = 0.5f;

    private static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    /// <summary>The texts "Name" and "Amount", and for a currency with a limit "Remaining" and "Capacity".</summary>
    public DynamicText DynamicText = new();

    public Currency? Currency;
    public Image? Icon;

    /// <summary>The colours of the amount, in place of the currency's own.</summary>
    public ColourSet? Colours;

    /// <summary>True to show the flat tick beside a text that stands in place of an amount.</summary>
    public bool UseFlatIcon;

    [Authored] private Types _type;
    private double _staticAmount = -1;
    private Modes _mode;

    // The values that the text was last written for. The text is written anew when one of them changes.
    private (Currency?, Types, Modes, double Amount, double Remaining, double Capacity)? _shown;

    /// <summary>The meaning of an amount.</summary>
    public enum Types
    {
        /// <summary>What the player has.</summary>
        None = 0,

        Cost = 1,
        Reward = 2,
        Disabled = 3,
    }

    public enum Modes
    {
        Normal = 0,
        Unaffordable = 1,
        Disabled = 2,
    }

    public Types Type { get => _type; set => _type = value; }
    public double StaticAmount => _staticAmount;
    public Modes Mode => _mode;

    public ResourceItemBase? GetResource() => Play?.GetResource(Currency);

    public void ConfigureAsStatic(ResourceSet amount, Types type) => ConfigureAsStatic(amount.Amount, type, amount.Currency);

    public void ConfigureAsStatic(double amount, Types type, Currency? currency)
    {
        _staticAmount = amount;
        if (ReferenceEquals(Currency, currency) && _type == type)
            return;
        Currency = currency;
        _type = type;
        UpdateName();
        UpdateText();
    }

    /// <summary>Shows a text with a tick, until the next amount is set.</summary>
    public void ConfigureText(string text, Color color)
    {
        Write(text, color);
        if (Icon is null || Game.Instance?.Graphics is not { } graphics)
            return;
        Icon.Sprite = UseFlatIcon ? graphics.CompleteIconFlat : graphics.CompleteIcon;
        SetIcon(true);
    }

    /// <summary>Shows a text without an icon, in place of an amount.</summary>
    public void ConfigureLack(string text)
    {
        Write(text, Colours?.Disabled ?? Grey);
        SetIcon(false);
    }

    /// <summary>Writes an amount into a text of another panel, in the same colour and format as here.</summary>
    public static void UpdateValue(DynamicTextItem itemTxt, ResourceItemBase item, double amount, Types type)
    {
        if (type == Types.Disabled)
            itemTxt.SetValue("-");
        else
            itemTxt.SetValue(amount, NumberFormat.Clicker);
        itemTxt.SetColor(GetColor(item, amount, type), perserveAlpha: false);
    }

    public static Color GetColor(ResourceItemBase item, double amount, Types type) => type switch
    {
        Types.Cost when amount == 0 => item.Normal.Color.WithAlpha(Half),
        Types.Cost when !item.CanAfford(amount) => item.NotAffordable.Color,
        Types.Disabled => item.Disabled.Color,
        _ => item.Normal.Color,
    };

    /// <summary>Opens the place where the player gets this currency.</summary>
    public void ShowInformation() => OpenSource().Forget();

    protected override void OnCreate()
    {
        // An image without a sprite would be drawn as a white square.
        if (Icon is { Sprite: null })
            Icon.Enabled = false;
        UpdateName();
    }

    protected override void OnAfterFrame()
    {
        if (Currency is not null)
            UpdateText();
    }

    private async System.Threading.Tasks.ValueTask OpenSource()
    {
        if (Play is not { } play || Currency is not { } currency)
            return;
        var isStandard = ReferenceEquals(currency, play.StandardResource);
        if (!isStandard && PlayUI?.PremiumStoreUI is { } reference && await reference is { } premium)
        {
            PlayUI.CommandUI?.GetObjectNoLoad()?.CloseCommandPanel();
            premium.ToggleSelf();
            return;
        }
        if ((isStandard ? play.World?.DefaultStandardStore : play.World?.DefaultPremiumStore) is { } store)
            play.World!.Selection?.ToggleEntity(store);
        else
            PlayUI?.ShowMessage(currency.Name, currency.Display.Description);
    }

    private void Write(string text, Color color)
    {
        DynamicText.GetDynamic("Amount").SetColor(color, perserveAlpha: false).SetValue(text);
        DynamicText.Push();
        Currency = null;
        _shown = null;
    }

    private void UpdateName()
    {
        if (Currency is not null)
            DynamicText.SetDynamic("Name", Currency.Name);
        DynamicText.Push();
    }

    private void UpdateText()
    {
        var item = Currency is null ? null : GetResource();
        var amount = _type == Types.None && item is not null ? item.GetDisplayAmount() : _staticAmount;
        _mode = Currency is null || item is not null && _type == Types.Disabled ? Modes.Disabled
            : _type == Types.Cost && item?.CanAfford(amount) == false ? Modes.Unaffordable
            : Modes.Normal;
        var capped = item as ResourceItemCapped;
        // The minutes until the next advert are part of the text.
        var wait = Currency is not null && ReferenceEquals(Currency, Currency.AdWatch) ? AdvertOffers.MinutesLeft : 0;
        var now = (Currency, _type, _mode, amount, capped?.Remaining ?? wait, capped?.Capacity ?? 0);
        if (now == _shown)
            return;
        _shown = now;
        if (capped is not null)
        {
            DynamicText.SetDynamic("Remaining", capped.Remaining, NumberFormat.Clicker);
            DynamicText.SetDynamic("Capacity", capped.Capacity, NumberFormat.Clicker);
        }
        var text = DynamicText.GetDynamic("Amount");
        if (item is not null && _type != Types.Disabled)
            text.SetValue(amount, NumberFormat.Clicker);
        else
            text.SetValue(Currency is not null && ReferenceEquals(Currency, Currency.AdWatch) ? AdvertOffers.Label : "-");
        var state = GetState();
        text.SetColor(Colours?.GetColor(_mode != Modes.Unaffordable, _mode != Modes.Disabled) ?? state.Color, perserveAlpha: false);
        ShowIcon(state);
        DynamicText.Push();
    }

    private Currency.StateData GetState() => (Currency, _mode) switch
    {
        (null, Modes.Disabled) => Currency.StateData.Default with { Color = Grey },
        (null, _) => Currency.StateData.Default,
        (_, Modes.Unaffordable) => Currency.NotAffordable,
        (_, Modes.Disabled) => Currency.Disabled,
        _ => Currency.Normal,
    };

    private void ShowIcon(Currency.StateData state)
    {
        if (Icon is null)
            return;
        if ((state.Icon ?? Currency?.Normal.Icon) is { } sprite)
            Icon.Sprite = sprite;
        Icon.Color = state.Icon is not null ? Color.White : Color.Lerp(state.Color, Color.White, Half).WithAlpha(Half);
        SetIcon(true);
    }

    /// <summary>Shows or hides the icon. A text beside a hidden icon gets its room.</summary>
    private void SetIcon(bool isShown) => Icon?.SceneObject.Active = Icon.Enabled = isShown;
}
