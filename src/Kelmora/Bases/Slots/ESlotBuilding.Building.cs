using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora.Bases;

// Prices, building and saving. The player either pays and gets the building, or neither.
public partial class ESlotBuilding
{
    public ResourceSet GetBuildingCost(EBuilding? template)
    {
        if (!CostOverride.IsNone)
            return CostOverride;
        template ??= Buildables is [var first, ..] ? first : null;
        if (template?.Type is not { } type)
            return ResourceSet.None;
        // The factor is used as a decimal number, so that 0.7 of 10 is 7.
        var amount = Math.Truncate(type.Cost.Amount * (double)(decimal)CostMultiplier);
        return type.Cost with { Amount = Math.Max(1, amount) };
    }

    /// <summary>
    /// What the player lacks to build here: the price, or else the supply that the building uses. None when he lacks nothing.
    /// </summary>
    public ResourceSet GetLimitingResource(EBuilding? template)
    {
        if (Play is not { } play)
            return ResourceSet.None;
        var cost = GetBuildingCost(template);
        if (!play.CanAfford(cost))
            return cost;
        var supply = (template ?? (Buildables is [var first, ..] ? first : null))?.Type?.SupplyCost ?? ResourceSet.None;
        ModifySupplyCost(ref supply);
        return play.CanAfford(supply) ? ResourceSet.None : supply;
    }

    public bool CanBuild(EBuilding? template) => GetIsAvailable() && GetLimitingResource(template).IsNone;

    /// <summary>Pays for a building and begins to build it, when the slot is free.</summary>
    public BuildResult AttemptBuild(EBuilding? template)
    {
        if (!template.IsAlive() || HasBoundItem || Play is not { } play || HomeSegment is { } segment && segment.PoweredLevel < RequiredBaseLevel)
            return BuildResult.Invalid;
        var cost = GetBuildingCost(template);
        if (!play.Consume(cost))
            return BuildResult.InsufficientCost;
        var result = BuildResult.Invalid;
        try
        {
            result = ForceBuild(template, enableConstruction: true);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
        // After an error, a building that stands here all the same counts as bought; otherwise the player gets his money back.
        if (!result.IsSuccess && BoundItem is EBuilding built)
            result = new BuildResult(built);
        if (!result.IsSuccess && !cost.IsNone)
            play.Deliver(cost);
        return result;
    }

    /// <summary>Replaces what the slot holds by a building, or by the site for one. With null the slot is emptied.</summary>
    public BuildResult ForceBuild(EBuilding? template, bool enableConstruction)
    {
        BoundItem?.DestroySelf();
        if (template is null)
            return BuildResult.Invalid;
        EBuilding building;
        if (ConstructionTemplate.IsAlive() && enableConstruction)
        {
            building = EBuildingConstruction.BeginConstruct(ConstructionTemplate, this, template);
        }
        else
        {
            building = MonoEntityExt.Create(template, this, GetPivot());
            building.Slottable.BeginSpawn();
        }
        // In a slot outside the world, the building is not registered by itself.
        if (!IsRegistered)
            RegisterItem(building, true);
        if (HasBoundItem)
            World?.Selection?.Substitute(this, BoundItem);
        return new BuildResult(building);
    }

    /// <summary>Saves the kind of building in the slot, then the building's own record.</summary>
    public virtual void Serialize(JBScope scope)
    {
        var id = (BoundItem as EBuilding)?.Type?.FileId;
        scope.SerializeB128(ref id);
        if (scope.IsReading)
        {
            EBuilding? template = null;
            if (FileIdExt.IsValidId(id))
            {
                template = FindBuildableById(id) ?? Play?.AllStructures?.FindByFileId(id);
                if (template is null)
                    Log.Error($"Failed to find prefab for {id}", Play?.AllStructures);
            }
            ForceBuild(template, enableConstruction: false);
        }
        (BoundItem as ISerializable)?.Serialize(scope);
    }
}
