namespace Kelmora.Zombies;

// Ids and kinds of zombies. A question about a zombie that is gone gets a harmless answer.
public sealed partial class ZSystem
{
    public uint PackZombieId(int index) => PackZombieId(index, Zombies[index]);

    public static uint PackZombieId(int index, in ZombieData zombie) => (uint)index + (zombie.Seed << 16);

    /// <summary>The record index of a zombie; -1 when it is gone.</summary>
    /// <param name="force">True to return the index in any case, whichever zombie the record belongs to now.</param>
    public int Resolve(uint id, bool force = false)
    {
        if (id == InvalidZombieId)
            return -1;
        var index = (int)(id & 0xFFFF);
        if (force)
            return index;
        return index < Zombies.Length && IsOf(id, Zombies[index]) ? index : -1;
    }

    public bool IsValid(uint id) => Resolve(id) >= 0;

    public bool IsDead(uint id) => IsDead(Resolve(id));

    public bool IsDead(int index) => index < 0 || Zombies[index].IsDead;

    /// <summary>The record of a zombie; all zero when it is gone.</summary>
    public ZombieData GetZombie(uint id) => Resolve(id) is >= 0 and var index ? Zombies[index] : default;

    public static int GetTemplateId(in ZombieData zombie) => zombie.TemplateId;

    /// <summary>The kind of a zombie; null for a free record.</summary>
    public EZombie? GetZombieTemplate(int index) => GetZombieTemplate(Zombies[index]);

    /// <inheritdoc cref="GetZombieTemplate(int)"/>
    public EZombie? GetZombieTemplate(in ZombieData zombie) =>
        zombie.TemplateId < Templates.Length ? Templates[zombie.TemplateId] : null;

    public ZombieConfiguration GetZombieTemplateData(int index) => GetZombieTemplateData(Zombies[index]);
    public ZombieConfiguration GetZombieTemplateData(uint id) => GetZombieTemplateData(GetZombie(id));

    /// <summary>The configuration of a zombie's kind; all zero when there is no such kind.</summary>
    public ZombieConfiguration GetZombieTemplateData(in ZombieData zombie) =>
        zombie.TemplateId < _templateData.Length ? _templateData[zombie.TemplateId] : default;

    public ZVisualsSystem.VisualReference GetVisualsInstance(int index) => new(ZombieVisualsSystem, index);

    Vector3? Mathematics.IBatchItemSystem.GetPosition(uint id)
    {
        var zombie = GetZombie(id);
        return zombie.IsFree || zombie.IsDead ? null : zombie.Position;
    }

    /// <summary>A random seed for a zombie of any kind.</summary>
    public uint CreateZombieSeed() => CreateZombieSeed(_random.Below(Templates.Length));

    public uint CreateZombieSeed(int templateId)
    {
        uint seed;
        // 0 would mark the record as free.
        do
            seed = CreateZombieSeed(templateId, _random.Next() - 1);
        while (seed == 0);
        return seed;
    }

    /// <summary>The same random part, with another kind.</summary>
    public static uint CreateZombieSeed(int templateId, uint seed) =>
        (uint)templateId | (seed & ~((1u << TemplateBitSize) - 1));

    /// <summary>A random seed for any kind of the collection; 0, which stands for any kind at all, when the collection is empty.</summary>
    public uint CreateZombieSeed(ZombieTemplateCollection collection) =>
        collection.Templates is { Count: > 0 } templates ? CreateZombieSeed(templates[Chance.Range(0, templates.Count)].TemplateId) : 0;

    public static int GetTemplateIdFromSeed(uint seed, int count)
    {
        var id = (int)(seed & ((1u << TemplateBitSize) - 1));
        return count == 0 ? id : id % count;
    }

    /// <summary>The heading of a direction on the ground, in radians.</summary>
    public static float ToRotation(Vector2 forward) => MathF.Atan2(forward.X, forward.Y);

    public static float ToRotation(Quaternion rotation) => MathF.Atan2(
        2 * (rotation.W * rotation.Y + rotation.X * rotation.Z),
        1 - 2 * (rotation.X * rotation.X + rotation.Y * rotation.Y));

    private static bool IsOf(uint id, in ZombieData zombie) => !zombie.IsFree && (ushort)zombie.Seed == id >> 16;
}
