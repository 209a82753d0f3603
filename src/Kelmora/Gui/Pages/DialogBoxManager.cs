using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>Shows the dialog boxes, one at a time, over a dimmed screen that stops presses.</summary>
/// <remarks>
/// Its back action has to be Entry, without an entry page. Then no other box opens when one closes, and a replaced one
/// doesn't come back.
/// </remarks>
public sealed class DialogBoxManager : GUISubManager
{
    // For this many seconds, the tap that opened a box can't close it.
    private const float TapGrace = 0.3f;

    // For this many seconds, a press beside a message doesn't close it, so that the player can read it.
    private const float ReadingGrace = 1.5f;

    private const float DimDuration = 0.25f;
    private const float Unseen = 0.02f;

    /// <summary>Covers the screen behind the boxes. Its clicks call <see cref="TapDim"/>.</summary>
    public Graphic? DimPanel;

    public DLG_Message? DLG_ErrorMessage;
    public DLG_Message? DLG_InfoMessage;

    private Color _dimColour;
    private int _firstFrame;

    public void TapDim()
    {
        if (Active is null || Active is DLG_Message && Active.TimeSinceActivation < ReadingGrace)
            return;
        if (Active is not IDialogBoxData data || data.GetDimMode() == DialogBox.DimModes.DismissTrigger)
            Dismiss();
    }

    /// <summary>Closes the open box as the back key does, unless it was opened only a moment ago.</summary>
    public void Dismiss()
    {
        if (Active is not null && Active.TimeSinceActivation >= TapGrace)
            SendBack();
    }

    public void ShowErrorMessage(string title, string message) => DLG_ErrorMessage?.Begin(title, message, null);

    protected override void NotifyTransitionBegin(UIPage? oldPage, UIPage? newPage)
    {
        base.NotifyTransitionBegin(oldPage, newPage);
        if (DimPanel is not null)
            DimPanel.IsHitTarget = newPage is IDialogBoxData data ? data.GetDimMode() != DialogBox.DimModes.Passthrough : newPage is not null;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _firstFrame = Clock.FrameCount;
        if (DimPanel is null)
            return;
        _dimColour = DimPanel.Color;
        DimPanel.Color = Color.Clear;
    }

    protected override void OnAfterFrame()
    {
        if (DimPanel is null)
            return;
        var (target, delay) = FindDim();
        var time = Active?.TimeSinceActivation ?? LastActive?.TimeSinceDeactivation ?? float.MaxValue;
        var step = Clock.FrameCount == _firstFrame ? 1 : Easing.StatefulPowerInOut(time - delay, Clock.UnscaledFrameTime, DimDuration);
        var colour = Color.Lerp(DimPanel.Color, target, step);
        DimPanel.Color = colour;
        DimPanel.SceneObject.Active = MathF.Max(MathF.Max(colour.R, colour.G), MathF.Max(colour.B, colour.A)) > Unseen;
    }

    private (Color Colour, float Delay) FindDim()
    {
        if (Active is IDialogBoxData data)
            return (data.GetDimColour(), data.GetDimDelay());
        var isDimmed = Active is DialogBox box ? box.IsDimmed : Active is not null;
        return (isDimmed ? _dimColour : Color.Clear, (LastActive as IDialogBoxData)?.GetDimDelay() ?? 0);
    }
}
