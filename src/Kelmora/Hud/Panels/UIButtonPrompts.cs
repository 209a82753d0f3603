using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Hud;

/// <summary>Asks the player to press it, for whoever waits until he has.</summary>
public sealed class UIButtonPrompts : Component
{
    public Text? Label;

    private readonly List<string> _prompts = [];

    /// <summary>The latest prompt is the one that is read. The same one may be asked for several times.</summary>
    public void RegisterPrompt(string prompt, bool enable)
    {
        if (enable)
            _prompts.Add(prompt);
        else
            _prompts.RemoveLast(prompt);
        SceneObject.Active = _prompts.Count > 0;
        if (Label is not null && _prompts is [.., var last])
            Label.Value = last;
    }

    public bool IsConsumed(string prompt) => !_prompts.Contains(prompt);

    public void ConsumePrompt()
    {
        if (_prompts.Count > 0)
            _prompts.RemoveAt(_prompts.Count - 1);
    }
}
