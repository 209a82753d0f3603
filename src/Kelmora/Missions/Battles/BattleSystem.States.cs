namespace Kelmora.Missions;

// What a battle changes around it, and how that is undone.
public partial class BattleSystem
{
    /// <summary>Only their feast waits: whoever closes the game before it has held them all the same.</summary>
    public void ConcludeHeld()
    {
        for (var i = 0; i < _instances.Count; i++)
            if (_instances[i].Result == Results.Completed)
                SetInstanceState(_instances[i], Results.Success);
    }

    private void SetInstanceState(Instance battle, Results to)
    {
        var from = battle.Result;
        battle.SetResult(to);
        // Sleepers who were there before the wave go with it: the view comes close to the beacon now.
        if (to is Results.Completed or Results.Failure && battle.Activator.IsAlive())
            battle.Activator.SendCrowdHome();
        if (IsActive(from) != IsActive(to))
            SetActive(battle, IsActive(to));
        if (IsResult(to) && !IsResult(from))
            CleanUp(battle);
        if (IsActive(from) && !IsActive(to))
            Conclude(battle);
    }

    private void SetActive(Instance battle, bool active)
    {
        // Two bases may fight at once, under one sky.
        if (DefaultBattleLighting is { } light && World?.TimeOfDay is { } sky && CountBattlesWithNoResult() == (active ? 1 : 0))
        {
            if (active)
                sky.BeginOverride(light, 1);
            else
                sky.EndOverride(light);
        }
        if (battle.Activator.IsAlive())
        {
            if (battle.Result == Results.Success)
                Celebrate(battle);
            battle.Activator.SetActivation(active);
        }
        battle.Segment!.BaseDirector?.RegisterDisable(active);
        if (active)
            OnBattleBegin.Each(listener => listener(battle));
    }

    /// <summary>Ends what is left of a battle: everybody goes, and the beacon stands again.</summary>
    private void CleanUp(Instance battle)
    {
        if (battle.Boss.IsAlive())
            battle.Boss.DestroySelf();
        if (battle.Activator.IsAlive())
            battle.Activator.Construction.ForceBuildPoints();
        EndZombies(battle);
    }

    /// <summary>A won wave raises the base. Told last, when the field is clear for the next one.</summary>
    private void Conclude(Instance battle)
    {
        var segment = battle.Segment!;
        var isVictory = battle.Result == Results.Success;
        Count(segment, battle.Level, isVictory);
        if (isVictory && battle.Level >= segment.Level)
            segment.SetLevel(battle.Level + 1);
        // Whatever happens before it is shown, a restart included, the gift is the player's.
        if (isVictory)
            segment.StoreContext?.OwedGifts += 1;
        OnBattleComplete.Each(listener => listener(battle));
        World?.Play?.DialogueManager?.NotifyBaseWaveEnd(segment, battle.Level, battle.Result);
        if (isVictory)
            Game.Instance?.SaveSoon();
    }
}
