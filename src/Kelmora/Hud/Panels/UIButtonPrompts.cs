using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Hud;

/// <summary>A button with a prompt. Scripts register a prompt, and wait until the player has clicked it.</summary>
public sealed class UIButtonPrompts : Component
{
    public Text? Label;

    private readonly List<string> _prompts = [];

    /// <summary>Adds or removes a prompt. The latest one is shown. The same prompt can be added several times.</summary>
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
