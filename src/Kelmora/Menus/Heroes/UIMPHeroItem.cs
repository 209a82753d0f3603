using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Persistence;
using Kelmora.Rendering;

namespace Kelmora.Menus;

/// <summary>The card of a hero, with his figure in the clothes that his player chose.</summary>
public class UIMPHeroItem : Component, IUIItem<NetHero>
{
    /// <summary>The text "Name".</summary>
    public DynamicText DynamicText = new();

    public CustomizableModel? Model;

    /// <summary>Reads the hero's clothes from their saved form.</summary>
    public PlayerCustomizations? Customizations;

    /// <summary>The background of the button that hires the hero. <see cref="GroundColours"/> has its colours.</summary>
    public Graphic? Ground;
    public ColourSet? GroundColours;

    /// <summary>Shown in place of the button once the hero is hired.</summary>
    public SceneObject? Hired;

    private UIMPHeroes? _heroesUI;
    private byte[]? _shownOutfit;

    public UIMPHeroes? HeroesUI => _heroesUI ??= GetAbove<UIMPHeroes>();
    public NetHero Item { get; private set; } = null!;

    public void Initialise(NetHero hero)
    {
        Item = hero;
        SceneObject.Active = true;
    }

    public void Select() => HeroesUI?.SelectHero(this);
    public void Recruit() => HeroesUI?.RecruitHero(this);

    /// <summary>Called when the player clicks the figure.</summary>
    public void Introduce() =>
        HeroesUI?.PlayUI?.ShowMessage(Item.Name,
            Hired is { Active: true } ? "A neighbour from this coast. With you already."
                : "A neighbour from this coast. Comes along for one token: press \"Hire\".");

    public void SetFitout(byte[]? outfit)
    {
        _shownOutfit = outfit;
        if (Model is null)
            return;
        Model.SceneObject.Active = outfit is not null;
        if (outfit is null || Customizations is null)
            return;
        var look = Customizations.CloneSelf();
        try
        {
            using var document = new JsonBinaryReader(outfit);
            using var root = new JBScope(document);
            look.Serialize(root);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
            return;
        }
        look.ApplyItems(Model);
    }

    protected override void OnCreate()
    {
        if (Model is not null)
            PreviewLook.Apply(Model.SceneObject, PreviewLook.Make());
    }

    protected override void OnAfterFrame()
    {
        if (Item is null)
            return;
        DynamicText.SetDynamic("Name", Item.Name);
        DynamicText.Push();
        ShowOffer();
        if (!ReferenceEquals(_shownOutfit, Item.PlayerFitout))
            SetFitout(Item.PlayerFitout);
    }

    private void ShowOffer()
    {
        var isHired = HeroesUI?.World?.MPNPCSystem?.GetHero(Item)?.IsFollowing == true;
        Hired?.Active = isHired;
        if (Ground is null)
            return;
        Ground.SceneObject.Active = !isHired;
        if (GroundColours is not null)
            Ground.Color = GroundColours.GetColor(HeroesUI?.CanHire == true, true);
    }
}
