using System.Runtime.InteropServices;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>
/// Shows what is said: each line in one of the templates below it, with a speaker, a text that types itself, and
/// answers to choose from. Start a line with <see cref="BeginDialogue"/>, and read the answer from it once it has
/// ended.
/// </summary>
/// <remarks>A panel that covers the game adds a context while it is open. Lines from outside wait until that is
/// removed.</remarks>
public partial class UIDialogue : Component
{
    public const float InDur = 0.4f;
    public const float OutDur = 0.2f;

    private const float BusyGrace = 0.5f;

    /// <summary>The extra speed of a line that the player hurries: with 4, it is typed five times as fast.</summary>
    public float FastForwardModifier = 4;

    public UIDialogueTemplate? DefaultTemplate;
    public List<UIDialogueTemplate> Templates = [];

    /// <summary>The names of the speakers that have a template of their own.</summary>
    public List<TemplateOverrides> Overrides = [];

    [NotAuthored] public readonly List<Instance> Instances = [];

    private readonly List<DialogContext> _contexts = [];
    private readonly List<TemplateInstance> _tinstances = [];
    private readonly HashSet<UIDialogueDim> _activeDimPanels = [];
    private Dictionary<string, UIDialogueTemplate>? _templatesByName;
    private TimedEvent _skipDialogue;

    public readonly record struct TemplateOverrides(string Name, string TemplateName);

    /// <summary>The content of a line.</summary>
    /// <param name="OptionVariable">The name under which the caller stores the answer.</param>
    /// <param name="Teller">The object that says the line. Its new line ends its last one, which would otherwise be
    /// shown again.</param>
    /// <param name="IsRemark">True for a line said in passing, which ends when a line begins that the player has to
    /// hear.</param>
    public readonly record struct Parameters(
        UIDialogueTemplate? Template, string Title, string Text, IReadOnlyList<string>? Options = null, string OptionVariable = "", object? Teller = null,
        bool IsRemark = false);

    /// <summary>A part of the game in which lines are said. Only the lines of the highest context are shown.</summary>
    public sealed class DialogContext(int priority = 0)
    {
        public int Priority { get; } = priority;
    }

    /// <summary>The time that lines use, in seconds. It goes on while the game is paused.</summary>
    public static double CurrentTime => Clock.UnscaledNow;
    public static float DeltaTime => Clock.UnscaledFrameTime;

    /// <summary>
    /// Starts a line. Returns null while the dialogue is being skipped, and when there is no template.
    /// </summary>
    public Instance? BeginDialogue(Parameters parameters, DialogContext? context = null)
    {
        if (_skipDialogue.IsSet)
            return null;
        if ((parameters.Template ?? DefaultTemplate) is not { } template)
        {
            Log.Error($"There is no template for \"{parameters.Text}\".", this);
            return null;
        }
        for (var i = 0; i < Instances.Count; i++)
            if (Instances[i] is { IsActive: true, Parameters: var older } line
                && (parameters.Teller is { } teller && ReferenceEquals(older.Teller, teller)
                    || older.IsRemark && !line.HasOptions && !parameters.IsRemark && ReferenceEquals(line.TemplateInstance, template)))
                line.EndDialogue(force: true);
        var instance = new Instance(template, parameters, context);
        Instances.Add(instance);
        SceneObject.Active = true;
        return instance;
    }

    /// <summary>
    /// Speeds up a line that is typed at normal speed, and closes any other. With force, always closes it.
    /// </summary>
    public void EndDialogue(Instance? instance, bool force = false) => instance?.EndDialogue(force);

    public void EndDialogue()
    {
        for (var i = 0; i < Instances.Count; i++)
            Instances[i].EndDialogue(force: false);
    }

    /// <summary>Ends all lines, and lets none begin until the next frame.</summary>
    public void SkipDialogue()
    {
        // While the panel is switched off, there is nothing to skip, and the mark would never be cleared.
        if (SceneObject.Active)
            _skipDialogue.Set();
        for (var i = 0; i < Instances.Count; i++)
            Instances[i].EndDialogue(force: true);
    }

    /// <summary>True while a line is shown or is next. Lines that are put off don't count.</summary>
    public bool GetIsActive()
    {
        foreach (var instance in Instances)
            if (instance.IsActive && !IsPutOff(instance))
                return true;
        return false;
    }

    /// <summary>True while a line is on the screen. Lines that wait behind a page don't count.</summary>
    public bool GetIsSeen()
    {
        foreach (var instance in Instances)
            if (instance is { IsActive: true, IsSeen: true })
                return true;
        return false;
    }

    public bool GetIsActive(Instance? instance) => instance is { IsActive: true };

    public UIDialogueTemplate? GetTemplate(string? name, bool useDefault)
    {
        if (_templatesByName is null)
        {
            _templatesByName = [];
            foreach (var template in Templates)
                _templatesByName.TryAdd(template.SceneObject.Name, template);
        }
        return !string.IsNullOrEmpty(name) && _templatesByName.TryGetValue(name, out var found) ? found : useDefault ? DefaultTemplate : null;
    }

    /// <summary>The name of a speaker's own template, or null.</summary>
    public string? GetTemplateOverride(string name)
    {
        foreach (var each in Overrides)
            if (each.Name == name)
                return each.TemplateName;
        return null;
    }

    public virtual void AddContext(DialogContext context)
    {
        var index = 0;
        while (index < _contexts.Count && _contexts[index].Priority <= context.Priority)
            index++;
        _contexts.Insert(index, context);
    }

    public void RemoveContext(DialogContext context) => _contexts.RemoveLast(context);

    protected override void OnAfterFrame()
    {
        if (_skipDialogue.IsSet && _skipDialogue.TimeSinceEvent > 0)
            _skipDialogue.Clear();
        for (var i = Instances.Count - 1; i >= 0; i--)
            if (CurrentTime - Instances[i].EndTime > OutDur)
                Instances.RemoveAt(i);

        var context = _contexts.LastRO();
        ChooseLines(context);
        for (var i = 0; i < _tinstances.Count; i++)
            if (!Show(_tinstances[i]))
                _tinstances.RemoveAt(i--);
        UpdateDims(context);
        if (Instances.Count == 0 && _tinstances.Count == 0)
            SceneObject.Active = false;
    }

    /// <summary>Chooses the line with the highest priority for each template.</summary>
    private void ChooseLines(DialogContext? context)
    {
        foreach (ref var record in CollectionsMarshal.AsSpan(_tinstances))
            record = new(record.Template, null, -1);
        Instance? newer = null;
        for (var i = Instances.Count - 1; i >= 0; i--)
        {
            var instance = Instances[i];
            if (instance.Context != context || IsPutOff(instance))
                continue;
            var index = FindRecord(instance.TemplateInstance);
            // A line that has ended doesn't replace a newer one that is still active.
            if (index >= 0 && (instance.IsActive || _tinstances[index].Instance is not { IsActive: true })
                && instance.GetWeight(newer) is var weight && weight > _tinstances[index].Weight)
                _tinstances[index] = new(instance.TemplateInstance, instance, weight);
            newer = instance;
        }
    }

    private int FindRecord(UIDialogueTemplate template)
    {
        for (var i = 0; i < _tinstances.Count; i++)
            if (_tinstances[i].Template == template)
                return i;
        if (template.IsDisabled || !template.IsAlive())
            return -1;
        _tinstances.Add(new(template, null, -1));
        return _tinstances.Count - 1;
    }

    /// <summary>Updates a template with its line; returns false when it has nothing more to show.</summary>
    private bool Show(TemplateInstance record)
    {
        var (template, instance) = (record.Template, record.Instance);
        if (!template.IsAlive())
            return false;
        if (instance is null)
        {
            template.Uninitialise();
            // The speaker's other lines may be waiting until a panel closes.
            if (template.IsTemporary && HasLine(template))
                return true;
            if (template.IsTemporary)
                template.SceneObject.Destroy();
            return false;
        }
        if (template.IsDisabled)
        {
            template.SceneObject.Active = false;
            return true;
        }
        if (instance.State.Value == Instance.States.FFShowing)
            instance.StartTime -= DeltaTime * FastForwardModifier;
        var goesOn = template.Instance is not null && template.Instance != instance;
        if (goesOn)
            template.Uninitialise();
        if (template.Instance is null && IsNext(instance) && (template.Busy is null || template.Busy.GetTimeSinceReady() >= BusyGrace))
        {
            // A line that had to wait begins to be typed when it is first seen.
            if (instance.State.Value == Instance.States.Showing)
                instance.StartTime = Math.Max(instance.StartTime, CurrentTime - InDur);
            template.Initialise(instance);
            if (!goesOn)
                template.ShownSince = CurrentTime;
        }
        if (template.Instance is null)
            return true;
        template.SceneObject.Active = true;
        var activation = GetActivation(instance);
        template.UpdateText((float)(CurrentTime - instance.StartTime), activation);
        template.SetActivation(activation);
        if (template.DimPanel is { } dim)
            _activeDimPanels.Add(dim);
        return true;
    }

    /// <summary>
    /// Whether it is a line's turn. Only one is shown at a time. The others follow in the order in which they began,
    /// remarks last.
    /// </summary>
    private bool IsNext(Instance instance)
    {
        if (!instance.IsActive || IsPutOff(instance))
            return false;
        foreach (var (template, other, _) in _tinstances)
        {
            if (template == instance.TemplateInstance || template.IsDisabled || !template.IsAlive())
                continue;
            if (template.Instance is not null || other is { IsActive: true } && !IsPutOff(other) && IsBefore(other, instance))
                return false;
        }
        return true;
    }

    /// <summary>Whether a line has to wait for a better moment. No other line waits for it.</summary>
    protected virtual bool IsPutOff(Instance instance) => false;

    private bool IsBefore(Instance other, Instance instance) => other.Parameters.IsRemark == instance.Parameters.IsRemark
        ? Instances.IndexOf(other) < Instances.IndexOf(instance) : instance.Parameters.IsRemark;

    private bool HasLine(UIDialogueTemplate template)
    {
        foreach (var instance in Instances)
            if (instance.TemplateInstance == template)
                return true;
        return false;
    }

    /// <summary>Where the box of a line is: -1 before it enters, 0 while it is in place, 1 when it has left.</summary>
    private float GetActivation(Instance instance)
    {
        var end = instance.EndTime;
        for (var i = Instances.IndexOf(instance) + 1; i < Instances.Count; i++)
        {
            if (Instances[i].TemplateInstance != instance.TemplateInstance || Instances[i].Context != instance.Context || IsPutOff(Instances[i]))
                continue;
            end = Math.Min(end, Instances[i].StartTime);
        }
        var entering = Scalar.Clamp01((float)(1 - (CurrentTime - instance.TemplateInstance.ShownSince) / InDur));
        var leaving = Scalar.Clamp01((float)((CurrentTime - end) / OutDur));
        return entering > leaving ? -entering : leaving;
    }

    private void UpdateDims(DialogContext? context)
    {
        foreach (var dim in _activeDimPanels)
        {
            if (!dim.IsAlive())
                continue;
            UIDialogueTemplate? active = null;
            var activation = 0f;
            foreach (var instance in Instances)
            {
                if (instance.Context != context || instance.TemplateInstance.DimPanel != dim || instance.TemplateInstance.IsDisabled)
                    continue;
                // A line that isn't shown yet doesn't darken the screen.
                if (instance.TemplateInstance.Instance is null)
                    continue;
                // A press closes the line that is shown, and not one that waits.
                if (instance.IsActive && (active is null || instance.TemplateInstance.Instance == instance))
                    active = instance.TemplateInstance;
                if (!instance.Parameters.IsRemark)
                    activation = MathF.Max(activation, 1 - MathF.Abs(GetActivation(instance)));
            }
            dim.SetActiveTemplate(active, activation);
        }
    }

    /// <summary>A template in use, and the line that it shows in this frame.</summary>
    public readonly record struct TemplateInstance(UIDialogueTemplate Template, Instance? Instance, float Weight);
}
