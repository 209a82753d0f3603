using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>A cash machine. The player can open it once, if he has one of the required currencies.</summary>
public class EDestructableResource : MonoEntity, IInteractable, ICustomInteractionTask, IEntityOrderOnClick
{
    private const float LeastShare = 0.5f;
    private const string Refusal = "You need a Grenade to blow this up.";

    /// <summary>The player needs at least one of these currencies to open the machine. Nothing of it is spent.</summary>
    public Currency[] RequiredCurrencies = [];

    /// <summary>Tells a player without such a currency where to find it.</summary>
    public string Advice = "";

    /// <summary>The money that falls out. The amount is random, up to that of the template.</summary>
    public EResourcePickup? ResourceTemplate;

    public AudioClipBundle? Sound_Open;

    /// <summary>Remembers that the machine was emptied. If null, the machine is back, and full, whenever the game starts.</summary>
    public EEmptied? Memory;

    public virtual Vector3 GetInteractPosition(MonoEntity? source) => Position;

    public virtual void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target)
    {
        if (!IsRegistered || World is not { } world)
            return;
        if (ResourceTemplate is not null)
        {
            var pickup = MonoEntityExt.CreateUncontainedDisabled(ResourceTemplate, ((Component)Container!).Transform);
            pickup.Resource = pickup.Resource with { Amount = Math.Round(pickup.Resource.Amount * Chance.Range(LeastShare, 1)) };
            pickup.Transform.Position = Position;
            pickup.SceneObject.Active = true;
            pickup.SetContainer(Container);
            if (Memory is not null)
                pickup.RegisterListener(Memory, true);
        }
        Sound_Open.Begin().SetPosition(Position).Play();
        world.Effects?.SpawnParticleAt(world.Effects.ExplosionEffectTemplate, Position);
        DestroySelf();
    }

    /// <summary>Asks the player before a soldier sets out.</summary>
    public virtual bool AttemptBeginInteraction()
    {
        if (CanBeOpened())
            Ask().Forget();
        else
            Game.Instance?.PlayUI?.ShowMessage("Interact", Advice == "" ? Refusal : $"{Refusal}\n{Advice}");
        return true;
    }

    private bool CanBeOpened()
    {
        foreach (var currency in RequiredCurrencies)
            if (Play?.GetResource(currency) is { Amount: > 0 })
                return true;
        return false;
    }

    private async ValueTask Ask()
    {
        if (Game.Instance?.PlayUI?.DLG_ConfirmRef is not { } reference || await reference is not { } box)
            return;
        if (await box.Begin("Interact", "Blow up this ATM to access the cash within.\n Requires 1 Grenade", "Accept") && IsRegistered)
            World?.Squad?.Order(new TaskInteract(this));
    }
}
