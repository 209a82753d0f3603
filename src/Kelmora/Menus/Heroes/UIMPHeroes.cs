using System.IO;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Persistence;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>Heroes of other players, to be hired for a token each. Meanwhile the player's own can be hired by them.</summary>
public partial class UIMPHeroes : UIMPTab, IGUIRequire3D
{
    private const int HireCost = 1;

    public Currency? HeroTokens;
    public Currency.StateData Token_Available = Currency.StateData.Default;
    public Currency.StateData Token_NotAvailable = Currency.StateData.Default;
    public UIMPHeroItem? ItemTemplate;
    public Image? TokenTemplate;

    /// <summary>Beside the word that somebody is coming.</summary>
    public Sprite? HiredIcon;

    /// <summary>Shows the one that was selected.</summary>
    public UIMPHeroItem? SelectedItem;

    private UIItemBinding<NetHero, UIMPHeroItem>? _items;

    /// <summary>There is a token to pay with.</summary>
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

    /// <summary>Nobody pays for a hero who cannot come.</summary>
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

    /// <summary>A look as others read it.</summary>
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
