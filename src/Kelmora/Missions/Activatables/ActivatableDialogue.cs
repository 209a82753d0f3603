namespace Kelmora.Missions;

/// <summary>Lets a character say something about each thing of a collection that is found.</summary>
public sealed class ActivatableDialogue : Component
{
    public ActivatableCollection? Collection;
    public DialogueChannel DialogueChannel;

    /// <param name="context">The thing that was found.</param>
    public void TriggerDialogue(Component? context)
    {
        if (Game.Instance is { Play: { IsLoaded: true } play } && DialogueChannel.Select(context, -1) is { IsValid: true } dialogue)
            play.DialogueManager?.BeginDialogueSequence(dialogue, this, isFleeting: true);
    }

    protected override void OnEnable()
    {
        Collection ??= Get<ActivatableCollection>();
        if (Collection is not null)
            Collection.OnActivated += Collection_OnActivated;
    }

    protected override void OnDisable()
    {
        if (Collection is not null)
            Collection.OnActivated -= Collection_OnActivated;
    }

    private void Collection_OnActivated(IActivatable activatable) => TriggerDialogue(activatable as Component);
}
