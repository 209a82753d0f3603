namespace Kelmora.Zombies;

public partial class ZVisualsSystem
{
    /// <summary>Plays animations on a zombie. An animation that its kind lacks is left out.</summary>
    public readonly struct VisualReference(ZVisualsSystem? system, int index)
    {
        public ZVisualsSystem? System { get; } = system;

        /// <summary>The record index of the zombie.</summary>
        public int ZIndex { get; } = index;

        [MemberNotNullWhen(true, nameof(System))]
        public bool IsValid => System is not null;

        /// <summary>The id of an animation; -1 when the zombie's kind has none of that name.</summary>
        public int FindAnimationId(string name) =>
            System?.ZombieSystem?.GetZombieTemplate(ZIndex)?.AnimationBundle?.GetAnimationId(name) ?? -1;

        /// <param name="timeN">Where in the animation to begin; 1 is a whole round.</param>
        public bool PlayAnimation(string name, float timeN = 0)
        {
            var id = FindAnimationId(name);
            if (id < 0)
                return false;
            PlayAnimation(id, timeN);
            return true;
        }

        public void PlayAnimation(int id, float timeN)
        {
            if (!IsValid)
                return;
            ref var state = ref System.ZombieAnimStates[ZIndex];
            state.AnimationId = Math.Max(id, 0);
            state.TimeN = timeN;
        }

        /// <summary>Changes to another animation; smoothly only to the one that follows in the bundle.</summary>
        public void CrossFadeAnimation(string name)
        {
            var id = FindAnimationId(name);
            if (id >= 0)
                CrossFadeAnimation(id);
        }

        /// <inheritdoc cref="CrossFadeAnimation(string)"/>
        public void CrossFadeAnimation(int id)
        {
            if (IsValid)
                PlayAnimation(id, id == System.ZombieAnimStates[ZIndex].AnimationId + 1 ? FadeIn : 0);
        }

        /// <summary>Plays an animation unless it plays already.</summary>
        public void RequireAnimation(string name)
        {
            var id = FindAnimationId(name);
            if (id >= 0 && System!.ZombieAnimStates[ZIndex].AnimationId != id)
                PlayAnimation(id, 0);
        }

        /// <summary>How far an animation has played, 1 for a whole round; -1 while another one plays.</summary>
        public float GetNormalizedTimeForAnimation(string name)
        {
            if (!IsValid)
                return -1;
            var id = FindAnimationId(name);
            ref readonly var state = ref System.ZombieAnimStates[ZIndex];
            return id >= 0 && state.AnimationId == id ? state.TimeN : -1;
        }
    }
}
