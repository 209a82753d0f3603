using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Persistence;

/// <summary>
/// Lets a few heroes of other players walk about in the land, and follow the squad once they are hired.
/// </summary>
public class MPNPCSystem : SystemBase, ISerializable
{
    private const int MostHeroes = 3;
    private const float SpawnInterval = 10;

    /// <summary>
    /// The distance between a hired hero and the squad, in world units. It keeps him clear of the car and the soldiers.
    /// </summary>
    private const float Beside = 5;

    /// <summary>
    /// Degrees between the places of two heroes hired in succession. With this angle no two of them stand in the same
    /// direction.
    /// </summary>
    private const float NextPlace = 137.5f;

    [NotAuthored] public NetworkContext? NetContext;

    /// <summary>The character that is copied for each hero, and then dressed in his player's outfit.</summary>
    public EMPNPC? HeroTemplate;

    public TransformCollectionList? SpawnPoints;

    private readonly Dictionary<NetHero, EMPNPC> _spawnedNPCs = [];
    private TimedEvent<NetHero> _lastSpawn;
    private int _hired;

    // Ids of heroes who were hired in the loaded save. They join the squad again as soon as the heroes are available.
    private readonly List<string> _expected = [];

    /// <summary>Returns the character of a hero, and creates it when there is none.</summary>
    public EMPNPC? RequireHero(NetHero hero) => GetHero(hero) ?? SpawnHero(hero);

    public EMPNPC? GetHero(NetHero hero) => _spawnedNPCs.TryGetValue(hero, out var character) && character.IsAlive() ? character : null;

    public void GetActiveHeroes(List<EMPNPC> heroes)
    {
        foreach (var (_, character) in _spawnedNPCs)
            if (character.IsAlive())
                heroes.Add(character);
    }

    /// <summary>Makes a hero follow the squad. Returns false when he follows it already or can't be created.</summary>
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
        // The outfit also decides which weapon the hero takes up when he becomes active.
        character.InitialiseHero(hero);
        if (SpawnPoints is { Count: > 0 and var count })
            SpawnPoints.ApplyToTransform(Chance.Range(0, count), character.Transform);
        character.SceneObject.Active = true;
        character.SetContainer(world);
        _spawnedNPCs[hero] = character;
        _lastSpawn.Set(hero);
        return character;
    }

    /// <summary>Reads or writes the ids of the hired heroes. An empty id ends the list.</summary>
    public void Serialize(JBScope scope)
    {
        var id = "";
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
            var own = hired;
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

    /// <summary>Brings the hired heroes of the loaded save back to their places around the squad.</summary>
    private void Return(IReadOnlyList<NetHero>? heroes)
    {
        for (var i = 0; i < heroes?.Count; i++)
            if (_expected.Remove(heroes[i].Id) && RecruitHero(heroes[i]) && GetHero(heroes[i]) is { } character)
                character.Transform.Position = character.PlaceInSquad;
    }
}
