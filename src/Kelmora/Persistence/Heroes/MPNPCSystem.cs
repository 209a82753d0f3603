using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Persistence;

/// <summary>Lets the heroes of other players walk about in the land, a few at a time.</summary>
public class MPNPCSystem : SystemBase, ISerializable
{
    private const int MostHeroes = 3;
    private const float SpawnInterval = 10;

    /// <summary>How far from the squad they stand: clear of its car, and of the squad's own heads.</summary>
    private const float Beside = 5;

    /// <summary>Degrees from one's place to the next one's. However many stand around the squad, no two stand in the same direction.</summary>
    private const float NextPlace = 137.5f;

    [NotAuthored] public NetworkContext? NetContext;

    /// <summary>Copied for each of them, and then dressed as his player did.</summary>
    public EMPNPC? HeroTemplate;

    public TransformCollectionList? SpawnPoints;

    private readonly Dictionary<NetHero, EMPNPC> _spawnedNPCs = [];
    private TimedEvent<NetHero> _lastSpawn;
    private int _hired;

    // Heroes who were hired before the game was closed. They are back as soon as there are heroes.
    private readonly List<string> _expected = [];

    /// <summary>The hero's character, who comes when he was not there.</summary>
    public EMPNPC? RequireHero(NetHero hero) => GetHero(hero) ?? SpawnHero(hero);

    public EMPNPC? GetHero(NetHero hero) => _spawnedNPCs.TryGetValue(hero, out var character) && character.IsAlive() ? character : null;

    public void GetActiveHeroes(List<EMPNPC> heroes)
    {
        foreach (var (_, character) in _spawnedNPCs)
            if (character.IsAlive())
                heroes.Add(character);
    }

    /// <summary>False when he cannot come, or did already.</summary>
    public bool RecruitHero(NetHero hero)
    {
        if (World is not { Squad: { } squad } || RequireHero(hero) is not { IsFollowing: false } character)
            return false;
        character.SetFollow(squad, Turn.Euler(0, NextPlace * _hired++, 0).Rotate(new(0, 0, Beside)));
        return true;
    }

    public EMPNPC? SpawnHero(NetHero hero)
    {
        if (HeroTemplate is null || World is not { } world)
            return null;
        var character = MonoEntityExt.CreateUncontainedDisabled(HeroTemplate, world.Transform);
        // Before he takes up his weapon, which is a part of his look.
        character.InitialiseHero(hero);
        if (SpawnPoints is { Count: > 0 and var count })
            SpawnPoints.ApplyToTransform(Chance.Range(0, count), character.Transform);
        character.SceneObject.Active = true;
        character.SetContainer(world);
        _spawnedNPCs[hero] = character;
        _lastSpawn.Set(hero);
        return character;
    }

    /// <summary>Who is hired, up to an empty id.</summary>
    public void Serialize(JBScope scope)
    {
        string? id = "";
        if (scope.IsWriting)
        {
            foreach (var (hero, character) in _spawnedNPCs)
                if (character.IsAlive() && character.IsFollowing)
                    Write(hero.Id);
            _expected.ForEach(Write);
            scope.Serialize(ref id);
            return;
        }
        _expected.Clear();
        while (scope.CanReadOrWrite() && scope.Serialize(ref id) && !string.IsNullOrEmpty(id))
            _expected.Add(id);

        void Write(string hired)
        {
            string? own = hired;
            scope.Serialize(ref own);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        NetContext = Game.Instance?.Networking;
    }

    protected override void OnUpdate(in WorldTime time)
    {
        if (_expected.Count > 0 && NetContext is { IsInitialised: true })
            Return(NetContext.GetRecruitableHeroes());
        if (NetContext is not { IsInitialised: true } || SpawnPoints is not { Count: > 0 } || _spawnedNPCs.Count >= MostHeroes
            || _lastSpawn.IsSet && _lastSpawn.TimeSinceEvent < SpawnInterval)
            return;
        var heroes = NetContext.GetRecruitableHeroes();
        for (var i = 0; i < heroes?.Count; i++)
            if (heroes[i] is { PlayerFitout: not null } hero && GetHero(hero) is null)
            {
                SpawnHero(hero);
                return;
            }
    }

    /// <summary>Brings hired heroes back around the squad, as if they had never left.</summary>
    private void Return(IReadOnlyList<NetHero>? heroes)
    {
        for (var i = 0; i < heroes?.Count; i++)
            if (_expected.Remove(heroes[i].Id) && RecruitHero(heroes[i]) && GetHero(heroes[i]) is { } character)
                character.Transform.Position = character.PlaceInSquad;
    }
}
