/*
 * Drives a building site from the updates of its world. SetIsUpdatable joins or leaves those
 * updates and handles the looping sound, while Step turns elapsed time into build points. The site
 * keeps one instance through power cuts, so the start delay is not counted afresh when power
 * returns.
 */
using Kelmora.Foundation;

namespace Kelmora.Bases;

public partial class EBuildingConstruction
{
    /// <summary>Adds build points by itself while the site has power.</summary>
    private sealed class ConstructionAutoBuild(EBuildingConstruction site) : ISystemUpdatable, IDisposable
    {
        /// <summary>Seconds until the building begins.</summary>
        private float _startDelay = 1;

        private World? _world;
        private AudioManager.PlayInstance _sound;

        public void SetIsUpdatable(bool enable)
        {
            // A repeated call while registered ends here, so the sound does not start over.
            if (enable == _world is not null)
                return;
            _world?.RegisterUpdatable(this, false);
            if (_sound.IsValid)
                _sound.Stop();
            _world = enable ? site.World : null;
            _world?.RegisterUpdatable(this, true);
            if (enable && site.Play is { IsForeground: true })
                _sound = site.SoundConstruction.Begin().SetPosition(site.Position).SetLooping(true).RequireInstance().Play();
        }

        /// <summary>Adds the build points for the whole time step at once, however long it is.</summary>
        public void Step(in WorldTime time)
        {
            if (!site.Instance.IsAlive())
            {
                site.DestroySelf();
                return;
            }
            if (!site.IsRegistered)
                return;
            var seconds = time.DeltaTime;
            _startDelay -= seconds;
            if (_startDelay > 0)
                return;
            var age = site.Construction.TimeSinceBuildState;
            // The span is that of this step: at age 5 with a step of 0.5, it runs from 4.5 to 5.
            site.Construction.DeltaBuildPoints(GetRateTicks(age - seconds, age, site.AutoConstructRate, 0));
            // Filling the last points completes the site within the call above and takes it out of
            // its container, so the bar must not be drawn again.
            if (site.IsRegistered)
                MonoEntityExt.UpdateHPBar(site, ref site._healthBar, BarOffset);
        }

        public void Dispose() => SetIsUpdatable(false);
    }
}
