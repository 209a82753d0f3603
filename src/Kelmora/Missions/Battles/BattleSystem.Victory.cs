using Kelmora.Bases;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Missions;

// Celebrates a held wave: the bell rings, less important things wait, and a player who looks at the base sees its beacon. The
// view stays as it is when he steers the squad or looks at another base.
public partial class BattleSystem
{
    private const float BellDelay = 1.2f;
    private const float CelebrationSeconds = 3;

    private Busy _activatorCompleteAnimBusy;
    private CompleteRoutine? _celebration;

    /// <summary>Whether the view is at the lamp of a base that has held a wave.</summary>
    public bool IsShowingLamp => _celebration is { IsShown: true };

    private void Celebrate(Instance battle)
    {
        if (!_activatorCompleteAnimBusy.IsValid && ActivatorCompleteAnimBusy is { } importance)
            _activatorCompleteAnimBusy = importance.CreateBusy();
        _celebration?.End();
        _celebration = new CompleteRoutine(this, battle);
        if (_celebration.IsWatched)
            CameraManager.Instance?.AddModifier(_celebration);
        else
            _celebration.End();
        Run(_celebration.Show());
    }

    private void EndCelebration()
    {
        _celebration?.End();
        _celebration = null;
        _activatorCompleteAnimBusy.Dispose();
    }

    /// <summary>Holds the view at the lamp of a beacon for a moment, in the middle of the area that no panel covers.</summary>
    public sealed class CompleteRoutine(BattleSystem system, Instance battle) : ICameraModifier
    {
        private const float Distance = 20;
        private const float Near = 10;
        private const float FieldOfView = 30;

        private static readonly Easing.EInOut<Easing.EPower> Ease = Easing.PowerInOut(0.3f);

        private TimedEvent _activation = new(TimedEvent.Clock);

        public BattleSystem System { get; } = system;
        public Instance Instance { get; } = battle;

        /// <summary>
        /// True when the player looks at the base. Elsewhere the view must not move: a click would hit something else than he meant.
        /// </summary>
        internal bool IsWatched => UIPlay.Instance is not { } hud || Instance.Segment is { } segment && hud.GetIsViewing(segment);

        /// <summary>Whether the view goes to the lamp, or is there.</summary>
        internal bool IsShown => _activation.IsSet;

        private EBaseActivator Activator => Instance.Activator!;

        private Vector3 Lamp => Activator.EmitterPivot is { } pivot ? pivot.Position : Activator.Position;

        public IEnumerator<Wait> Show()
        {
            try
            {
                yield return Wait.Seconds(BellDelay);
                if (Activator.IsAlive())
                    Activator.Sound_BattleComplete.Begin().SetPosition(Activator.Position).Play();
                yield return Wait.Frame;
                if (Activator.IsAlive())
                    System.World?.Effects?.SpawnParticleAt(Activator.CompleteParticles, Lamp);
                yield return Wait.Seconds(CelebrationSeconds);
            }
            finally
            {
                // A later celebration may be shown by now.
                if (ReferenceEquals(System._celebration, this))
                    System.EndCelebration();
            }
        }

        public void End()
        {
            if (_activation.IsSet)
                _activation.Clear();
        }

        public void Apply(ref CameraData camera)
        {
            if (!IsWatched)
                End();
            var age = _activation.TimeSinceEvent;
            var weight = Scalar.Clamp01(Ease.Evaluate(_activation.IsSet ? age : Ease.Duration - age));
            if (!_activation.IsSet && weight <= 0 || !Activator.IsAlive())
            {
                CameraManager.Instance?.RemoveModifier(this);
                return;
            }
            camera.Position = Vector3.Lerp(camera.Position, Lamp - camera.Forward * Distance - camera.Up * GetRise(), weight);
            camera.Near = Scalar.Lerp(camera.Near, Near, weight);
            camera.FOV = Scalar.Lerp(camera.FOV, FieldOfView, weight);
        }

        /// <summary>How far above the middle of the view the lamp has to be.</summary>
        private static float GetRise()
        {
            var free = ViewablePolygon.GetSafeAreaNormalized(UIPlay.Instance?.SafeArea, Camera.Main?.PixelRect.Size ?? default);
            return (free.Center.Y * 2 - 1) * Distance * MathF.Tan(FieldOfView / 2 * Scalar.ToRadians);
        }
    }
}
