/*
 * Holds the index of the colour chosen for one channel and shows that colour. The customizer owns
 * the real choice: SetSelectedPart writes the index to it, and PullIndex reads it back each time
 * the row is enabled. Both end in UpdateText, which redraws the graphic and the name.
 */
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Rendering;

namespace Kelmora.Menus;

/// <summary>Steps through the colours for one channel of the hero's clothes.</summary>
public class UIPlayerCustomizerColor : Component
{
    /// <summary>The texts "Name" and "Display".</summary>
    public DynamicText DynamicText = new();

    public string Channel = "Default";

    /// <summary>The names of colours that can't be chosen here.</summary>
    public string[] Without = [];

    /// <summary>The graphic that shows the colour.</summary>
    public Graphic? Colorizer;

    private UIPlayerCustomizer? _customizerUI;

    public UIPlayerCustomizer? CustomizerUI => _customizerUI ??= GetAbove<UIPlayerCustomizer>();
    public CustomizableIds? Collection { get; private set; }
    public int Index { get; private set; }
    public int Count => Collection?.Colors.Length ?? 0;
    /// <summary>
    /// As uint a negative index becomes a huge number, so one comparison rejects both ends of the
    /// range.
    /// </summary>
    public CustomizableIds.NamedColor Color => Collection is { } ids && (uint)Index < (uint)ids.Colors.Length ? ids.Colors[Index] : default;

    public void PrevSelectedPart() => DeltaSelectedPart(-1);
    public void NextSelectedPart() => DeltaSelectedPart(1);

    public void DeltaSelectedPart(int delta)
    {
        var index = Index;
        // Takes at most Count steps, so the search ends with the old choice kept when Without bars
        // every colour that it meets.
        for (var i = 0; i < Count; i++)
        {
            // Adding Count keeps the sum from going below zero: with 5 colours, index 0 and delta
            // -1, (0 - 1 + 5) % 5 gives 4.
            index = (index + delta % Count + Count) % Count;
            if (Array.IndexOf(Without, Collection!.Colors[index].Name) >= 0)
                continue;
            SetSelectedPart(index);
            return;
        }
    }

    public void SetSelectedPart(int index)
    {
        Index = index;
        CustomizerUI?.SetColorChannel(Channel, index);
        UpdateText();
    }

    public void PullIndex()
    {
        Index = CustomizerUI?.GetColorIndex(Channel) ?? 0;
        UpdateText();
    }

    public void UpdateText()
    {
        Colorizer?.Color = Color.Color;
        DynamicText.SetDynamic("Display", Color.Name ?? "");
        DynamicText.Push();
    }

    public bool GetIsActiveForAnyParts() => CustomizerUI?.GetIsColorChannelActive(Channel) == true;

    protected override void OnEnable()
    {
        Collection = CustomizerUI?.Collection;
        DynamicText.SetDynamic("Name", Channel);
        PullIndex();
    }
}
