using Kelmora.Input;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

public sealed partial class Scripting
{
    /// <summary>Shakes the camera for a moment, unless the player has switched that off.</summary>
    [ScriptWord("ScreenShake")]
    public sealed class ScreenShake : ICommandInvokeOnce
    {
        private const float Intensity = 0.1f;
        private const float Seconds = 0.2f;

        public void Invoke(CommandContext context)
        {
            if (Settings.IsCameraShakeOn)
                context.GetVariable<CameraGame>()?.CameraShake?.Shake(Intensity, Seconds);
        }
    }
}
