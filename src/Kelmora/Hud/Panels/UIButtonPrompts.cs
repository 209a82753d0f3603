using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Hud;

/// <summary>Asks the player to press it, for whoever waits until he has.</summary>
public sealed class UIButtonPrompts : Component
{
    public Text? Label;

    private readonly List<string> prompts = [];

    /// <summary>The latest prompt is the one that is read. The same one may be asked for several times.</summary>
    public void RegisterPrompt(string prompt, bool enable)
    {
        if (enable)
            prompts.Add(prompt);
        else
            prompts.RemoveLast(prompt);
        SceneObject.Active = prompts.Count > 0;
        if (Label is not null && prompts is [.., var last])
            Label.Value = last;
    }

    public bool IsConsumed(string prompt) => !prompts.Contains(prompt);

    public void ConsumePrompt()
    {
        if (prompts.Count > 0)
            prompts.RemoveAt(prompts.Count - 1);
    }
}
