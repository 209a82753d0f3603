namespace Kelmora.Missions;

// What a battle changes around it, and how that is undone.
public partial class BattleSystem
{
    /// <summary>
    /// Makes victories of the battles that are won but not celebrated yet, so that a player who closes the game does not lose them.
    /// </summary>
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
        // Two bases may fight at once, so the light changes with the first battle only, and back with the last.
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

    /// <summary>Ends what is left of a battle: boss and sleepers go, and the beacon stands again.</summary>
    private void CleanUp(Instance battle)
    {
        if (battle.Boss.IsAlive())
            battle.Boss.DestroySelf();
        if (battle.Activator.IsAlive())
            battle.Activator.Construction.ForceBuildPoints();
        EndZombies(battle);
    }

    /// <summary>
    /// Counts the result, and raises the base if the wave was won. Listeners are told last, when the next wave may be called.
    /// </summary>
    private void Conclude(Instance battle)
    {
        var segment = battle.Segment!;
        var isVictory = battle.Result == Results.Success;
        Count(segment, battle.Level, isVictory);
        if (isVictory && battle.Level >= segment.Level)
            segment.SetLevel(battle.Level + 1);
        // The player is owed the gift from now on, so that he gets it even if the game is restarted before it is shown.
        if (isVictory)
            segment.StoreContext?.OwedGifts += 1;
        OnBattleComplete.Each(listener => listener(battle));
        World?.Play?.DialogueManager?.NotifyBaseWaveEnd(segment, battle.Level, battle.Result);
        if (isVictory)
            Game.Instance?.SaveSoon();
    }
}
