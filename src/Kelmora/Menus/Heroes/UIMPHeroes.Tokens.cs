/*
 * Shows the hero tokens as a row of icons, one for each whole token of capacity. ShowTokens runs
 * from OnFrame, and _tokenImages keeps the icons between frames, so a fade continues from the
 * colour reached so far.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Menus;

// The row of tokens: an icon for each token that the player can have.
public partial class UIMPHeroes
{
    private const float TokenFade = 0.5f;

    private readonly List<Image> _tokenImages = [];

    private void ShowTokens()
    {
        if (TokenTemplate is null || Tokens is not { } tokens)
            return;
        while (_tokenImages.Count < (int)tokens.Capacity)
            _tokenImages.Add(TokenTemplate.Instantiate(TokenTemplate.Transform.Parent, enable: true));
        while (_tokenImages.Count > (int)tokens.Capacity)
        {
            _tokenImages[^1].SceneObject.Destroy();
            _tokenImages.RemoveAt(_tokenImages.Count - 1);
        }
        // Spending and receiving both restart the fade, because the more recent of the two counts.
        var time = MathF.Min(tokens.TimeSinceConsume, tokens.TimeSinceDeliver);
        var step = Scalar.Clamp01(Easing.StatefulLinear(time, ClockDT, TokenFade));
        for (var i = 0; i < _tokenImages.Count; i++)
        {
            // With an amount of 2, icons 0 and 1 look available and icon 2 does not.
            var state = tokens.Amount > i ? Token_Available : Token_NotAvailable;
            if (state.Icon is not null)
                _tokenImages[i].Sprite = state.Icon;
            _tokenImages[i].Color = Color.Lerp(_tokenImages[i].Color, state.Color, step);
        }
    }
}
