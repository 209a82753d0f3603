using System.IO;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Persistence;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>
/// Lists heroes of other players, which can be hired for one token each. While the list is open, other players can hire this
/// player's hero.
/// </summary>
public partial class UIMPHeroes : UIMPTab, IGUIRequire3D
{
    private const int HireCost = 1;

    public Currency? HeroTokens;
    public Currency.StateData Token_Available = Currency.StateData.Default;
    public Currency.StateData Token_NotAvailable = Currency.StateData.Default;
    public UIMPHeroItem? ItemTemplate;
    public Image? TokenTemplate;

    /// <summary>The icon in the notice that a hired hero is coming.</summary>
    public Sprite? HiredIcon;

    /// <summary>The card of the selected hero.</summary>
    public UIMPHeroItem? SelectedItem;

    private UIItemBinding<NetHero, UIMPHeroItem>? _items;

    /// <summary>True when the player has enough tokens.</summary>
    public bool CanHire => Tokens is { Amount: >= HireCost };

    private ResourceItemCapped? Tokens => HeroTokens is null ? null : Play?.GetResource(HeroTokens) as ResourceItemCapped;

    public override void Activate()
    {
        base.Activate();
        if (World?.Soldier is { Customizations: { } look })
            NetworkContext.SetHeroAvailable(WriteOutfit(look));
        TokenTemplate?.SceneObject.Active = false;
    }

    public override void Deactivate()
    {
        NetworkContext.SetHeroAvailable(null);
        base.Deactivate();
    }

    public void SelectHero(UIMPHeroItem item) => SelectedItem?.Initialise(item.Item);

    /// <summary>Hires a hero. The token is only paid when the hero can come.</summary>
    public void RecruitHero(UIMPHeroItem? item)
    {
        if (item is null)
            return;
        if (Tokens is not { } tokens)
        {
            Log.Error("Unable to find tokens resource");
            return;
        }
        if (World?.MPNPCSystem is not { } heroes || !heroes.IsAlive())
            return;
        if (!CanHire)
            PlayUI?.ShowInsufficientCost(item, new(HeroTokens, HireCost));
        else if (heroes.RecruitHero(item.Item) && tokens.TakeWhole(HireCost))
        {
            Manager?.RevertToEntry();
            PlayUI?.ShowNotice(item.Item.Name, "Hired, and on the way to you.", HiredIcon);
        }
    }

    public void ShowTokenHelp() => PlayUI?.ShowMessage("Tokens", Tokens is { Capacity: var most }
        ? $"Spend a token to hire a hero! You cannot collect more than {most:0} tokens."
        : "Spend a token to hire a hero!");

    /// <summary>Writes a hero's clothes in the form that other players read.</summary>
    public static byte[] WriteOutfit(ISerializable look)
    {
        using var stream = new MemoryStream();
        using var writer = new JsonBinaryWriter(stream);
        using (var root = new JBScope(writer))
            look.Serialize(root);
        writer.Flush();
        return stream.ToArray();
    }

    protected override void OnFrame()
    {
        if (ItemTemplate is not null)
            (_items ??= new(ItemTemplate)).UpdateWithSource(Game.Instance?.Networking?.GetRecruitableHeroes() ?? []);
        ShowTokens();
    }
}
