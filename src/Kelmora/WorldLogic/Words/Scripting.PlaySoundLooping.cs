/*
 * Starts a looping sound when the command is enabled and stops it when disabled, keeping the
 * playing instance in the context's user data between the two calls.
 */
using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

public sealed partial class Scripting
{
    /// <summary>Plays a sound repeatedly until the script leaves the block.</summary>
    [ScriptWord("PlaySoundLooping", typeof(AudioClipBundle))]
    public sealed class PlaySoundLooping : ICommandInvoke, ICommandUserDataObj
    {
        private sealed record Instance(AudioManager.PlayInstance PlayInstance);

        public void Register(CommandContext context, bool enable)
        {
            (context.UserDataObject as Instance)?.PlayInstance.Stop();
            // Disabling, or an argument that isn't a bundle, gives null, which also clears the
            // stored instance.
            var bundle = enable ? context.GetParameter<object>(0) as AudioClipBundle : null;
            context.UserDataObject = bundle is null ? null : new Instance(bundle.Begin().RequireInstance().SetLooping(true).Play());
        }
    }
}
